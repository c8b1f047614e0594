/*
 * Puts an ad report into words: the reason as a short label, and what the preferences hold of the
 * last ad as a block of lines.
 */
#include "platform/help/ad_report.h"

#include "engine/core/preferences.h"

#include <array>

#include <fmt/format.h>

namespace platform {

std::string AdReportReasonExtensions::Description(AdReportReason reason) {
    // Stands in the order of the enum: Reward is 1 and gives "NO Reward". A value from 4 on makes
    // at() throw.
    constexpr std::array descriptions{"BUG", "NO Reward", "Inappropriate", "Report"};
    return descriptions.at(static_cast<size_t>(reason));
}

AdMetaData AdMetaData::LastViewed() {
    const auto read = [](const std::string& field) {
        return engine::Preferences::Current().GetString("promotion.lastViewed." + field, "none");
    };
    // Filled by position, in the order of the members. All are strings, so a swap would still
    // compile.
    return {read("adType"),
            read("responseId"),
            read("networkAdapterName"),
            read("adSourceId"),
            read("adSourceName"),
            read("adAdapterClassName"),
            read("adSourceInstanceId"),
            read("adSourceInstanceName"),
            read("adLatency")};
}

std::string AdMetaData::ToString() const {
    // In adSource the name comes before the id. The line break at the end puts what follows in the
    // mail on a line of its own.
    return fmt::format(
        "\nadType: {}\nresponse: {}\nnetworkAdapter: {}\nadSource: {}-{}\nadAdapterClass: {}"
        "\nadSourceInstance: {}\nadSourceInstance: {}\nadLatency: {}\n",
        adType, responseId, networkAdapterName, adSourceName, adSourceId, adAdapterClassName,
        adSourceInstanceId, adSourceInstanceName, adLatency);
}

}  // namespace platform
