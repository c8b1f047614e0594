#include "platform/remote_config/common_config.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/remote_config/remote_config_settings.h"
#include "platform/remote_config/tarnix_remote_config.h"

#include <fmt/format.h>

namespace platform::remote_config {

engine::Task<std::string> CommonConfigHelper::GetFetchedText(std::string key) {
    const auto status = [] { return TarnixRemoteConfig::GetInstance().Info().LastFetchStatus; };
    const auto now = [] { return engine::FrameLoop::Current().Time(); };
    const uint64_t timeout = RemoteConfigSettings::FetchTimeoutInMilliseconds();
    const double end = now() + static_cast<double>(timeout) / 1000;
    co_await engine::WaitUntil([&] { return status() != LastFetchStatus::Pending || now() >= end; });
    if (status() == LastFetchStatus::Pending)
        foundation::QorviLogger::LogError(fmt::format(
            "CommonConfigHelper.GetConfigAsync {}: the fetch takes more than {} ms", key, timeout));
    if (status() != LastFetchStatus::Success) co_return "";
    co_return TarnixRemoteConfig::GetInstance().GetValue(key).StringValue();
}

}  // namespace platform::remote_config
