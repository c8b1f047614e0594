#pragma once

#include "engine/device/ad_mediation.h"
#include "platform/ads/ad_type.h"

namespace platform::promotion {

struct AdMobPaidEventReporter {
    // Tells the attribution SDK and the event log, and adds to the stored totals. Gives the revenue in units
    // of its currency, or 0 on failure.
    static float Report(const std::string& tag, AdType adType, const std::optional<engine::AdValue>& adValue,
                        const std::optional<engine::AdResponseInfo>& responseInfo);
};

// Who served the ad that a unit has loaded last. Empty before the first.
struct AdMobResponseData {
    static constexpr const char* Unknown = "unknown";

    void Update(const std::optional<engine::AdResponseInfo>& info);
    // For crash reports and the help desk: a player who complains of an ad can't name it.
    void SaveAsLastViewed(const std::string& adType) const;
    std::string ToString() const;

    std::string ResponseId, NetworkAdapterName;
    std::string AdSourceId, AdSourceName, AdAdapterClassName, AdSourceInstanceId, AdSourceInstanceName;
    int64_t AdLatency = 0;
};

}  // namespace platform::promotion
