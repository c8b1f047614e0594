/*
 * Counts progress for an analytics event in the preferences and sends the event when its rules
 * allow. SetValue stores a higher value, tells listeners and goes on to CheckAndSend, which checks
 * the time limit and picks thresholds from allowedPostfixes by the send rule. The index of the
 * last threshold sent is saved as well, so a restart does not repeat it. ActionEventCV30Base
 * listens to another event instead and sets its own value to 1 once that one reaches a boundary.
 */
#include "platform/analytics/action_events/action_event_base.h"

#include "engine/core/clock.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/profile/profile.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>

namespace platform {
namespace {

using engine::Preferences;
using foundation::Format;
using foundation::QorviLogger;

// The suffixes follow Key() in the names of the saved entries; changing one would lose the
// progress stored under it.
constexpr const char* valueSuffix = "_Value";
constexpr const char* sentIndexSuffix = "_SentIndex";
constexpr const char* sendValueSuffix = "_SendValue";

constexpr std::chrono::days timeLimitForD7(7);
constexpr std::chrono::days timeLimitForD10(10);

}  // namespace

engine::DateTime InstallDate() {
    // Local midnight at the start of the install day, from which the D7 and D10 limits are
    // counted.
    return Profile::InstallTimeUtc().ToLocal().Midnight();
}

int ActionEventBase::Value() const {
    return Preferences::Current().GetInt(Key() + valueSuffix);
}

int ActionEventBase::SendValue() const {
    return Preferences::Current().GetInt(Key() + sendValueSuffix);
}

int ActionEventBase::SentIndex() const {
    const int stored = Preferences::Current().GetInt(Key() + sentIndexSuffix, -1);
    // -1 means that nothing was sent. A stored index beyond a list that has become shorter is
    // capped, and then no threshold counts as new.
    return std::clamp(stored, -1, static_cast<int>(rules.allowedPostfixes.size()));
}

void ActionEventBase::SetSentIndex(int index) {
    PrefsUtil::SetAndSave(Key() + sentIndexSuffix, index);
}

void ActionEventBase::SetValue(int value) {
    // The value only rises, so setting the same one twice neither tells listeners nor sends again.
    if (value <= Value()) return;
    const Preferences::Batch oneWrite;
    Preferences::Current().SetInt(Key() + valueSuffix, value);
    ModuleGuard("ActionEventBase.OnChangeValue", [&] { OnChangeValue.Call(Key(), value); });
    if (rules.useSendWithOnChangeValue) {
        // Independent of CheckAndSend, so it goes out even after the time limit.
        AnalyticsHelper::LogEvent(Key(), AnalyticsTypeWithOnChange, EventValues{value});
        QorviLogger::Log(Format("OnChange SendEvent : {0}, value: {1}", Key(), value));
    }
    CheckAndSend();
}

void ActionEventBase::Reset() {
    // The sent index stays, so Interpolation and FitToAllowedPostfix do not repeat thresholds that
    // were sent before.
    Preferences::Current().SetInt(Key() + valueSuffix, 0);
    OnResetValue.Call(Key(), 0);
}

engine::TimeSpan ActionEventBase::SinceInstallTime() {
    return engine::Clock::UtcNow() - Profile::InstallTimeUtc();
}

engine::TimeSpan ActionEventBase::SinceInstallDate() {
    return engine::Clock::Now() - InstallDate();
}

bool ActionEventBase::IsTimeout() const {
    switch (rules.type) {
        case ActionEventType::INST:
            return SinceInstallTime() >= rules.timeLimit;
        case ActionEventType::D7:
            // For an install at 18:00 on the 1st, this holds from 0:00 on the 8th, after 6 days
            // and 6 hours. INST counts from the exact moment instead.
            return SinceInstallDate() >= timeLimitForD7;
        case ActionEventType::D10:
            return SinceInstallDate() >= timeLimitForD10;
        case ActionEventType::DAILY:
        case ActionEventType::LT:
            break;
    }
    return false;
}

bool ActionEventBase::IsSendable() const {
    return !IsTimeout() && !(rules.type == ActionEventType::INST && !UsePostfix() && Value() > 1);
}

std::string ActionEventBase::CurrentEventName() const {
    return UsePostfix() ? Format("{0}_{1}", Key(), SendValue()) : Key();
}

// Needs allowedPostfixes in ascending order. For 1, 5, 10 and the value 7 it gives 2.
int ActionEventBase::CountReached(int value) const {
    return static_cast<int>(std::ranges::upper_bound(rules.allowedPostfixes, value) -
                            rules.allowedPostfixes.begin());
}

void ActionEventBase::CheckAndSend() {
    if (!IsSendable()) return;
    // -1 if no threshold is reached. With 1, 5, 10, nothing sent and the value 7, it is 1:
    // Interpolation sends 1 and 5, FitToAllowedPostfix only 5, and Exact nothing, as 5 is not 7.
    const int highest = CountReached(Value()) - 1;
    switch (rules.sendRule) {
        case SendRule::Plain:
            Send("not use postfix and Send :: ");
            break;
        case SendRule::Interpolation:
            // Asked anew each time: who hears of one threshold may raise the value and send the next.
            while (SentIndex() < highest)
                SendWithAllowedPostfix(SentIndex() + 1);
            break;
        case SendRule::FitToAllowedPostfix:
            if (SentIndex() < highest) SendWithAllowedPostfix(highest);
            break;
        case SendRule::Exact:
            if (highest >= 0 && rules.allowedPostfixes[highest] == Value()) SendWithAllowedPostfix(highest);
            break;
    }
}

void ActionEventBase::SendWithAllowedPostfix(int index) {
    // Value and index are set before Send: the event's name is built from SendValue, and a
    // listener that raises the value during Send must not find this threshold unsent.
    Preferences::Current().SetInt(Key() + sendValueSuffix, rules.allowedPostfixes[index]);
    SetSentIndex(index);
    Send("SendWithAllowedPostfix :: ");
}

void ActionEventBase::Send(const std::string& logHeading) {
    const std::string name = CurrentEventName();
    AnalyticsHelper::LogEvent(name, AnalyticsType, EventValues{1});
    QorviLogger::Log(logHeading + name);
    ModuleGuard("ActionEventBase.OnSendEvent", [&] { OnSendEvent.Call(Key(), Value()); });
}

ActionEventCV30Base::ActionEventCV30Base(std::string key, std::string relatedEventKey)
    : ActionEventBase({.key = std::move(key),
                       .type = ActionEventType::INST,
                       .sendRule = SendRule::Plain,
                       .useSendWithOnChangeValue = false}),
      relatedEventKey(std::move(relatedEventKey)) {}

void ActionEventCV30Base::Start() {
    if (!IsTimeout()) SetRelatedEvent();
}

void ActionEventCV30Base::SetRelatedEvent() {
    relatedEvent = ActionEventManager::GetActionEvent(relatedEventKey);
    if (!relatedEvent) return;
    // The listener captures this, so it must not outlive the object; watching holds what Add
    // returns.
    watching = relatedEvent->OnChangeValue.Add(
        [this](const std::string&, int value) { OnChangeRelatedEvent(value); });
}

void ActionEventCV30Base::OnChangeRelatedEvent(int value) {
    // Later calls have no effect, since SetValue ignores a value that is not higher than the
    // stored 1.
    if (!IsTimeout() && value >= BoundaryForSend()) SetValue(1);
}

int ActionEventCV30Base::BoundaryForSend() const {
    if (Config()) return Config()->cv30BoundaryValue;
    QorviLogger::Log("ActionEventCV30Base::BoundaryForSend _ config is null");
    // Needs relatedEvent, which is there when the call comes from its listener.
    return relatedEvent->FirstPostfixValue();
}

}  // namespace platform
