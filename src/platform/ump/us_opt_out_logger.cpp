/*
 * Subscribes to the opt-out signal and sends its state to analytics on the main thread. The last
 * value sent is kept in the preferences, so a state that is told again after a restart isn't sent
 * again.
 */
#include "platform/ump/us_opt_out_logger.h"

#include "foundation/diagnostics/singleton.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/tasks/task_manager.h"
#include "platform/utilities/prefs_util.h"

namespace platform {
namespace {

struct OptOutLogging : foundation::Singleton<OptOutLogging> {
    engine::Subscription listening;
};

}  // namespace

void UsOptOutLogger::AfterSceneLoad() {
    OptOutLogging::Instance().listening = UmpPrivacySignal::OnUsOptOutChanged(OnUsOptOutChanged);
}

void UsOptOutLogger::OnUsOptOutChanged(UsOptOutState state) {
    TaskManager::ExecuteOnMainThread([state] { LogIfChanged(state); });
}

void UsOptOutLogger::LogIfChanged(UsOptOutState state) {
    ModuleGuard("UsOptOutLogger.LogIfChanged", [&] {
        const auto value = ToLogValue(state);
        if (!value || value == engine::Preferences::Current().GetString(LAST_LOGGED_KEY)) return;
        // Saved only once LogEvent has returned true, so an event that wasn't accepted is tried
        // again at the next notification. After "opted_out" is saved, only "not_opted_out" gets
        // through.
        if (AnalyticsHelper::LogEvent(EVENT_NAME, {*value})) PrefsUtil::SetAndSave(LAST_LOGGED_KEY, *value);
    });
}

std::optional<std::string> UsOptOutLogger::ToLogValue(UsOptOutState state) {
    if (state == UsOptOutState::Unknown) return std::nullopt;
    return state == UsOptOutState::OptedOut ? OPTED_OUT : NOT_OPTED_OUT;
}

}  // namespace platform
