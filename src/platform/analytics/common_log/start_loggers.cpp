/*
 * Reports how long the game took to start, by two loggers. BootTimeLogger waits for the first page
 * to be entered and sends the time once. LoadingTimeLogger counts the run for the day and in total
 * when it is made, and sends both counts with the time when it is asked to. Both give numbers
 * straight to platform::AnalyticsHelper, so a template set in LogHelper does not see them.
 */
#include "platform/analytics/common_log/start_loggers.h"

#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/common_log/daily_counter.h"
#include "platform/analytics/common_log/log_helper.h"
#include "platform/core/platform.h"

namespace platform::commonlog {
namespace {

struct BootState : foundation::Singleton<BootState> {
    bool hasEnteredFirstScene = false;
    // Kept here because BootTimeLogger has no instance that could hold it.
    engine::Subscription entering;
};

float SecondsSinceStartUp() {
    return static_cast<float>(engine::FrameLoop::Current().ClockTime());
}

// Made anew at each use; the count itself lies in the preferences under these keys.
DailyCounter DailyRunCounter() {
    return {"LOADING_TIME_LOGGER_DAILY_RUN_COUNT", "LOADING_TIME_LOGGER_SEND_DATE"};
}

foundation::IntPrefs TotalRunCounter() {
    return foundation::IntPrefs("LOADING_TIME_LOGGER_TOTAL_RUN_COUNT");
}

}  // namespace

void BootTimeLogger::RegisterEvent(const PageEvent& onDidEnter) {
    if (!Platform::IsTOSAgreed()) return;
    foundation::Debugger::Verbose("BootTimeLogger.RegisterEvent");
    BootState::Instance().entering = onDidEnter(OnDidEnter);
}

void BootTimeLogger::OnDidEnter() {
    // The event comes with later pages too; only the first call finds false here and goes on.
    if (std::exchange(BootState::Instance().hasEnteredFirstScene, true)) return;
    const float startUp = SecondsSinceStartUp();
    const auto session = static_cast<float>(foundation::QorviTime::UnscaledTime());
    foundation::Debugger::Verbose(
        foundation::Format("BootTimeLogger.OnDidEnter: {0}, {1}", startUp, session));
    platform::AnalyticsHelper::LogEvent(Constants::BootTimeEventName, {startUp, session});
    engine::Preferences::Current().SetFloat("boottime", startUp);
}

LoadingTimeLogger::LoadingTimeLogger() {
    // Set before the daily count, because CountOne saves the preferences and so stores both.
    TotalRunCounter().Set(PrefsUtil::GetCount(TotalRunCounter().Key()) + 1);
    DailyRunCounter().CountOne();
    // Needed to hear of a pause before SendLog; the base class takes the logger out again when it
    // is destroyed.
    CommonLogEventSender::Register(*this);
}

void LoadingTimeLogger::SendLog() {
    foundation::QorviLogger::Log(
        foundation::Format("<color=orange>QorviModule.CommonLog.LoadingTimeLogger.SendLog:: hasBeenPaused : "
                           "{0}, hasBeenSent : {1}</color>",
                           hasBeenPaused, hasBeenSent));
    if (hasBeenPaused || hasBeenSent) return;
    platform::AnalyticsHelper::LogEvent(
        Constants::LoadingTimeEventName,
        {TotalRunCounter().Get(), DailyRunCounter().Get(), SecondsSinceStartUp()});
    // Set after the event is handed over, so a call that throws there does not count as sent.
    hasBeenSent = true;
}

}  // namespace platform::commonlog
