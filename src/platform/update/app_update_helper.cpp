/*
 * Asks the store about an update and starts it. InitializeAsync keeps the store's reply in
 * StoreAnswer, and StartUpdate needs it there, so the first must have succeeded before the second.
 * Both log their failures; only StartUpdate passes one on, and only for an immediate update.
 */
#include "platform/update/app_update_helper.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"

#include <optional>
#include <stdexcept>

#include <fmt/format.h>

namespace platform {
namespace {

struct StoreAnswer : foundation::Singleton<StoreAnswer> {
    std::optional<engine::AppUpdateInfo> appUpdateInfo;
};

}  // namespace

engine::Task<> AppUpdateHelper::InitializeAsync(engine::CancellationToken token) {
    using foundation::Debugger;
    Debugger::Verbose("AppUpdateHelper.InitializeAsync");
    try {
        const engine::AppUpdateReply reply = co_await engine::AppUpdates::Required().GetAppUpdateInfo(token);
        // Thrown so that a refused request ends in the same log lines as a failed call. An answer
        // kept from an earlier call stays.
        if (!reply.IsSuccessful()) throw std::runtime_error(reply.error);
        StoreAnswer::Instance().appUpdateInfo = reply.info;
        Debugger::Verbose("AppUpdateHelper Result: " + Describe(reply.info));
        Debugger::Verbose("AppUpdateHelper: Success");
    } catch (const std::exception& error) {
        Debugger::Error("AppUpdateHelper.InitializeAsync Failed!");
        Debugger::Error(error.what());
    }
}

bool AppUpdateHelper::IsInitialized() {
    // Says only that the store has answered; the answer may be that there is no update.
    return StoreAnswer::Instance().appUpdateInfo.has_value();
}

engine::Task<> AppUpdateHelper::StartUpdate(engine::AppUpdateOptions options) {
    using foundation::Debugger;
    Debugger::Verbose("AppUpdateHelper.StartUpdate");
    try {
        // Thrown inside the try, so that a call made too early is logged and handled like a
        // failure of the store.
        if (!IsInitialized()) throw std::runtime_error("the store has not answered yet");
        co_await engine::AppUpdates::Required().StartUpdate(*StoreAnswer::Instance().appUpdateInfo, options);
    } catch (const std::exception& error) {
        Debugger::Error(fmt::format("StartUpdate throw Exception! Please check! {}", error.what()));
        // For other types the failure ends here, and the caller sees a normal end.
        if (options.type == engine::AppUpdateType::Immediate) throw;
    }
    Debugger::Verbose("AppUpdateHelper.StartUpdate Finished");
}

std::string AppUpdateHelper::Describe(const engine::AppUpdateInfo& info) {
    // Gives, for example, "version code 42, an update".
    return fmt::format("version code {}, {}", info.availableVersionCode,
                       info.isUpdateAvailable ? "an update" : "no update");
}

}  // namespace platform
