/*
 * Turns a pending update suggestion into a run of the store's own update flow. Show takes the
 * priority from the completed check and passes it to ShowManually, which picks the kind of flow
 * and logs a failure instead of passing it on.
 */
#include "platform/update/google_system_update_popup_handler.h"

#include "engine/core/enum_names.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/device/native_interface.h"
#include "platform/update/app_update_helper.h"

namespace platform {

bool GoogleSystemUpdatePopupHandler::IsAvailable() const {
    constexpr int firstApiLevelWithUpdates = 21;
    return NativeInterface::GetAndroidAPILevel() >= firstApiLevelWithUpdates;
}

engine::Task<> GoogleSystemUpdatePopupHandler::Show() {
    // IsNeedUpdate is true only when there is a suggestion, which makes it valid to dereference
    // the optional below.
    if (StoreUpdateChecker::IsNeedUpdate())
        co_await ShowManually(StoreUpdateChecker::GetVersionSuggestion()->UpdatePriority());
}

engine::Task<> GoogleSystemUpdatePopupHandler::ShowManually(UpdatePriority priority) {
    using engine::AppUpdateType;
    using foundation::Debugger;
    if (!StoreUpdateChecker::IsNeedUpdate()) co_return;
    Debugger::Verbose("GoogleSystemUpdatePopupHandler.ShowManually : " + engine::EnumName(priority));
    try {
        // Only the highest priority gets the immediate flow; even StronglyRecommended gets the
        // flexible one.
        co_await AppUpdateHelper::StartUpdate({priority == UpdatePriority::MustImmediately
                                                   ? AppUpdateType::Immediate
                                                   : AppUpdateType::Flexible});
    } catch (const std::exception& error) {
        Debugger::Error("AppUpdateHelper.ShowManually Failed!");
        Debugger::Error(error.what());
    }
}

}  // namespace platform
