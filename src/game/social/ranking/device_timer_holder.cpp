/*
 * Counts down to a moment on the device's clock and shows the time left as event-style text.
 * SetTimer notes the end and starts the count, while SetTimerInfo only notes it, so that IsEnd can
 * answer without a running count.
 */
#include "game/social/ranking/device_timer_holder.h"

#include "engine/core/iso_date.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/social/timers/local_timer_manager.h"

namespace game {

using namespace engine;
using foundation::Debugger;

DeviceTimerHolder::DeviceTimerHolder() {
    SetClock(platform::TimeBase::Device);
    SetFormat([](TimeSpan span) { return LocalTimerManager::ToString(span, TimerFormat::Event); });
}

void DeviceTimerHolder::SetTimerInfo(Moment endTime) {
    destTime = endTime;
    Debugger::Log("setted destTime : " + ToIso8601(destTime, DateKind::Local));
}

void DeviceTimerHolder::SetTimer(Moment endTime, Callback onFinishTimer) {
    SetTimerInfo(endTime);
    Debugger::Log("Start CoUpdateTimer");
    // Counts to the same destTime that IsEnd reads, so both agree on the end.
    StartTimer(destTime, std::move(onFinishTimer));
}

void DeviceTimerHolder::TimerOff() {
    ShowText("--:--:--");
}

bool DeviceTimerHolder::IsEnd() const {
    // Exactly zero time left already counts as ended.
    return TimeLeft(destTime) <= TimeSpan::zero();
}

void DeviceTimerHolder::SetTimerWhenFinished(const Callback& onFinished) {
    Debugger::Log("---------- finish");
    SetFinish(onFinished);
}

void DeviceTimerHolder::SetFinish(const Callback& onFinishTimer) {
    BaseTickTimerHolder::SetTimerWhenFinished();
    // An empty callback is skipped, so finishing without a listener is allowed.
    if (onFinishTimer) foundation::Guard("OnFinishTimer", onFinishTimer);
}

}  // namespace game
