#pragma once

#include <string>

namespace platform {

enum class AdReportReason { Bug, Reward, Inappropriate, Report };

class AdReportReasonExtensions {
public:
    // Throws for a value that is no reason.
    static std::string Description(AdReportReason reason);
};

// What the ads have noted of the one that was viewed last.
struct AdMetaData {
    // "none" stands for what is not there.
    static AdMetaData LastViewed();
    // As it stands in a report.
    std::string ToString() const;

    std::string adType;
    std::string responseId;
    std::string networkAdapterName;
    std::string adSourceId;
    std::string adSourceName;
    std::string adAdapterClassName;
    std::string adSourceInstanceId;
    std::string adSourceInstanceName;
    std::string adLatency;
};

}  // namespace platform
