/*
 * Connects the upload helper to this game's address data, storage and log writer, and passes its
 * results on to the caller. The helper lives from WhenCreated to WhenDestroyed, and the other
 * methods use it without a check, so they may be called only in between.
 */
#include "game/meta/economy/analytics/log_file_uploader.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/settings/configuration.h"
#include "game/meta/economy/analytics/log_storages.h"
#include "game/meta/economy/analytics/log_writer.h"
#include "platform/account/ostrane_helper.h"
#include "platform/backend_config/config_manager.h"
#include "platform/http/service_address.h"

namespace game {
namespace {

class UploadTestData final : public platform::IAddressData {
public:
    std::string GetURL() const override {
        if (platform::ConfigManager::TargetEnvironment() == platform::Environment::Production)
            return platform::ServiceUrl("logdumps", "/log/glintberryquest/v1/files/upload");
        // Outside production the configuration may name another host, and without an entry the
        // usual service host is used.
        const auto host = foundation::Configuration::Get<std::string>("Host.logdumps.dev",
                                                                      platform::ServiceHost("logdumps"));
        return "https://" + host + "/log/glintberryquest/test/files/upload";
    }
    std::string GetRepoId() const override { return "glintberryquest"; }
    // Without a user id the upload carries an empty one.
    std::string GetOstraneId() const override { return platform::OstraneHelper::UserId().value_or(""); }
};

}  // namespace

void LogFileUploader::WhenCreated() {
    helper.emplace(std::make_shared<UploadTestData>(), std::make_shared<UploadTestStorage>(),
                   std::make_shared<LogWriter>(), this);
}

void LogFileUploader::Dispatch(DoneCallback onDone) {
    // Capturing stops before the upload begins, so what is logged from here on isn't captured.
    helper->StopLogging();
    // The callback is moved in and kept, not used up by the first call, since it has to serve each
    // file.
    helper->DispatchLog([onDone = std::move(onDone)](engine::HttpResult result) {
        // Stays empty on success, which is how the caller tells the two outcomes apart.
        std::optional<std::string> failure;
        if (result != engine::HttpResult::Success) {
            failure = platform::UploadResultName(result);
            foundation::Debugger::Assert(false, "LogFileUploader.Dispatch Fail : " + *failure);
        }
        if (onDone) onDone(failure);
    });
}

}  // namespace game
