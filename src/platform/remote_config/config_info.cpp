#include "platform/remote_config/config_info.h"

#include "engine/core/enum_names.h"
#include "foundation/extensions/date_text.h"

#include <fmt/format.h>

namespace platform::remote_config {

std::string ConfigInfo::ToString() const {
    return fmt::format(
        "ConfigInfo[FetchTime:{}-LastFetchFailureReason:{}-LastFetchStatus:{}-ThrottledEndTime:{}]",
        foundation::ToGeneralText(FetchTime.ToUtc()), engine::EnumName(LastFetchFailureReason),
        engine::EnumName(LastFetchStatus), foundation::ToGeneralText(ThrottledEndTime.ToUtc()));
}

}  // namespace platform::remote_config
