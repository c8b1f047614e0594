// The events that the hub makes by itself: of items, stages, the start-up, consent and sessions.

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/stopwatch.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/configuration/application_util.h"
#include "platform/device/android_ext.h"
#include "platform/profile/profile.h"

namespace platform {
namespace {

using foundation::Assertion;
using foundation::Format;
using foundation::QorviLogger;
using Recommended = AnalyticsConstants::FirRecommendEvents;

// Goes out as the last value of the session event, after the measured Profile::FPS(). It is a
// fixed number and isn't read from the engine.
constexpr int targetFrameRate = 60;

// The narrowing to float costs precision as the clock grows: from 131072 on, neighbouring values
// lie 1/64 apart. In these methods the result feeds the log lines and startTime.
float StageClock() {
    return static_cast<float>(engine::FrameLoop::Current().Time());
}

// EndStageEvent returns what this gives, so the result of a refused end is that of a failed Check.
bool RefuseStageEnd(const std::string& warning, const std::string& failure) {
    QorviLogger::LogWarning(warning);
    return Assertion::Check(false, "AnalyticsManager.EndStageEvent: exception " + failure);
}

}  // namespace

// Goes to Firebase alone, with named parameters in place of positional values.
void AnalyticsManager::LogVirtualCurrency(const char* eventName, const std::string& item, int count) {
    LogEvent(eventName, ANALYTICS_TYPE::FIREBASE,
             EventParameters().Add("virtual_currency_name", item).Add("value", static_cast<double>(count)));
}

// The values are told apart by position, so a new one belongs at the end. The stage is the last
// one started, even when it has ended already.
bool AnalyticsManager::LogItem(const char* eventName, const std::string& item, int count, int total,
                               const std::string& where, float unitPrice) {
    return LogEvent(eventName, {item, count, total, Profile::LastStageName(), where, unitPrice});
}

// Sends two events, but the result is that of the second, the hub's own; the outcome of the
// currency event isn't reported.
bool AnalyticsManager::LogItemUse(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice) {
    LogVirtualCurrency(Recommended::SPEND_VIRTUAL_CURRENCY, item, count);
    return LogItem(AnalyticsConstants::IAP_Events::USE, item, count, total, where, unitPrice);
}

// Unlike use and earn, a purchase sends no virtual currency event.
bool AnalyticsManager::LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice) {
    return LogItem(AnalyticsConstants::IAP_Events::BUY, item, count, total, where, unitPrice);
}

bool AnalyticsManager::LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                                   float unitPrice) {
    LogVirtualCurrency(Recommended::EARN_VIRTUAL_CURRENCY, item, count);
    return LogItem(AnalyticsConstants::IAP_Events::EARN, item, count, total, where, unitPrice);
}

// The level becomes part of the event's name: step "s" at level 3 is sent as "s3". The range check
// bounds how many names can arise; a level below 1 or above the maximum sends nothing.
void AnalyticsManager::LogFunnelStep(const char* step, int level) {
    if (level >= 1 && level <= AnalyticsConstants::MAX_FUNNEL_LEVEL)
        LogEvent(Format("{0}{1}", step, level), {1});
}

void AnalyticsManager::LogStage(const char* eventName, const std::string& stage) {
    LogEvent(eventName, ANALYTICS_TYPE::FIREBASE, EventParameters().Add("level_name", stage));
}

// Returns whether no stage was running. A start during a running stage sends no event and gives
// false, yet it still takes over the level, the name and the start time. After starts at level 3
// and then 4, only an end at level 4 is accepted.
bool AnalyticsManager::StartStageEvent(const std::string& stage, int level) {
    QorviLogger::Log(Format("AnalyticsManager.StartStageEvent: {0} T: {1}", stage, StageClock()));
    const bool wasIdle = !std::exchange(loggingStageEvent, true);
    if (wasIdle) {
        LogFunnelStep(AnalyticsConstants::ENTER_LEVEL, level);
        LogStage(Recommended::LEVEL_START, stage);
    } else {
        // Must be built before SetLastStageName below, or both names in the warning would be the
        // new one.
        QorviLogger::LogWarning(
            "AnalyticsManager.StartStageEvent: exception "
            "stageEvent can only one at a time! : Profile.LastStageName : " +
            Profile::LastStageName() + ",  stage : " + stage);
    }
    lastPlayedLevel = level;
    Profile::SetLastStageName(stage);
    startTime = StageClock();
    QorviLogger::Log(
        Format("AnalyticsManager.StartStageEvent::finally:: Profile.LastStageName : {0}, Time.time : {1}",
               stage, startTime));
    return wasIdle;
}

// An end needs a start before it and the level of the latest start. LEVEL_END is sent for a lost
// stage too; the state only decides whether the funnel step is sent.
bool AnalyticsManager::EndStageEvent(bool state, int level) {
    // Logged ahead of the checks, so a refused end leaves its times in the log as well.
    QorviLogger::Log(
        Format("AnalyticsManager.EndStageEvent:: Profile.LastStageName : {0} Time.time:{1}, elapseTime:{2}",
               Profile::LastStageName(), StageClock(), StageClock() - startTime));
    // The exchange clears the flag before the level is compared. An end with the wrong level
    // therefore closes the stage too, and a second try is refused for want of a start.
    if (!std::exchange(loggingStageEvent, false)) {
        return RefuseStageEnd("AnalyticsManager.EndStageEvent:: First, you should call startStageEvent",
                              "loggingStageEvent is null");
    }
    if (level != lastPlayedLevel) {
        return RefuseStageEnd(
            Format("AnalyticsManager.EndStageEvent:: level:{0} Should be lastPlayedLevel:{1}!!!", level,
                   lastPlayedLevel),
            "lastPlayedLevel is NOT equal to level");
    }
    if (state) LogFunnelStep(AnalyticsConstants::CLEARED_LEVEL, level);
    LogStage(Recommended::LEVEL_END, Profile::LastStageName());
    return true;
}

void AnalyticsManager::BindEvents() {
    CheckConsent();
    // A failure here would end the dispatch for the handlers behind the hub's.
    const auto guarded = [this](const char* name, auto handler) {
        // The lambda copies the name as a bare pointer, so it must be a string literal or live as
        // long as the subscription. The arguments are taken by value.
        return [=, this](auto... args) { ModuleGuard(name, [&] { (this->*handler)(args...); }); };
    };
    const auto complete =
        guarded("AnalyticsManager.OnCompleteInitializeEvent", &AnalyticsManager::OnCompleteInitializeEvent);
    // The handlers hold a bare this, so none may run once the manager is gone.
    subscriptions = {
        Platform::InitBAAS().Add(
            guarded("AnalyticsManager.InitUserProperty", &AnalyticsManager::InitUserProperty)),
        Platform::OnChangeConsentAgree().Add(guarded("AnalyticsManager.OnChangeConsentAgreeEvent",
                                                     &AnalyticsManager::OnChangeConsentAgreeEvent),
                                             "AnalyticsManager.OnChangeConsentAgreeEvent"),
        Platform::OnCompleteInitialize().Add(
            [complete](Progress progress) {
                // This event wants a task from its handlers. The work is done by the time the
                // empty one is returned.
                complete(progress);
                return engine::Task<>();
            },
            "AnalyticsManager.OnCompleteInitializeEvent"),
        Profile::OnSetPrefix().Add(
            guarded("AnalyticsManager.OnProfileSetPrefix", &AnalyticsManager::OnProfileSetPrefix))};
}

void AnalyticsManager::InitUserProperty() {
    SetUserProperty(AnalyticsConstants::VID, Profile::VID());
    // Version and prefix are joined with nothing between: "1.2" and "b" give "1.2b".
    SetUserProperty(AnalyticsConstants::IV, Profile::InstallVersion() + Profile::InstallPrefix());
    SetUserProperty(AnalyticsConstants::IT, Profile::InstallTimeStr());
    SetUserProperty(AnalyticsConstants::V, Profile::CurrentVersion() + Profile::GetPrefix());
}

// Sends again just the two properties that contain a prefix. Both must be put together as in
// InitUserProperty, or their form would change during a run.
void AnalyticsManager::OnProfileSetPrefix() {
    SetUserProperty(AnalyticsConstants::IV, Profile::InstallVersion() + Profile::InstallPrefix());
    SetUserProperty(AnalyticsConstants::V, Profile::CurrentVersion() + Profile::GetPrefix());
}

// Each type other than TOS_Agreed is recorded as consent to ad targeting, so a new kind of consent
// needs its own case here. The property is set before the event is logged.
void AnalyticsManager::OnChangeConsentAgreeEvent(Platform::CONSENT type, bool isAgreed) {
    const bool isTerms = type == Platform::CONSENT::TOS_Agreed;
    SetUserProperty(isTerms ? AnalyticsConstants::AGREED_TOS : AnalyticsConstants::AGREED_AD_TARGETING,
                    EventValue(isAgreed).ToString());
    LogEvent(Platform::KeyOf(type), {isAgreed ? 1 : 0});
}

void AnalyticsManager::OnCompleteInitializeEvent(const Progress& progress) {
    const foundation::Stopwatch stopwatch;
    // Init is called on an Android runtime only, since the && stops at the first false. The event
    // reports that it failed.
    if (ApplicationUtil::IsRuntimeAndroid() && !AndroidExt::Init()) LogEvent("TS_AsycTaskNotExist", {"", ""});
    QorviLogger::Log(
        Format("AnalyticsManager.OnCompleteInitializeEvent: END {0}", stopwatch.ElapsedSeconds()));
    progress.Report(1);
}

void AnalyticsManager::OnEndSession() {
    QorviLogger::Log("AnalyticsManager.OnEndSession");
    // Lives to the end of the method, so it spans the new count and both reports.
    const engine::Preferences::Batch oneWrite;
    // Raised before the report, so that the session now ending is counted: a stored 4 is sent as
    // 5.
    Profile::SetDailySessionCount(Profile::DailySessionCount() + 1);
    LogEvent(AnalyticsConstants::SESSION_EVENT, {Profile::ElapseTime(), Profile::DailySessionTime(),
                                                 Profile::UsedMemory(), Profile::FPS(), targetFrameRate});
    ActionEventManager::SetValue(AnalyticsConstants::AEO_Events::SESSION, Profile::DailySessionCount());
}

void AnalyticsManager::OnApplicationPause(bool pause) {
    // Set outside the guard, so that OnApplicationQuit sees the right state even when the work
    // below fails.
    isApplicationPaused = pause;
    ModuleGuard("AnalyticsManager.OnApplicationPause",
                [&] { pause ? OnEndSession() : RestoreSavedAnalyticsInfos(); });
}

// A pause has already ended the session. Without this test, a pause followed by a quit would count
// it twice.
void AnalyticsManager::OnApplicationQuit() {
    if (!isApplicationPaused) ModuleGuard("AnalyticsManager.OnApplicationQuit", [&] { OnEndSession(); });
}

}  // namespace platform
