#include "game/social/ranking/device_timer_holder.h"

#include "foundation/diagnostics/guard.h"
#include "game/social/timers/local_timer_manager.h"

namespace game {

using namespace engine;

DeviceTimerHolder::DeviceTimerHolder() {
    SetClock(platform::TimeBase::Device);
    SetFormat([](TimeSpan span) { return LocalTimerManager::ToString(span, TimerFormat::Event); });
}

void DeviceTimerHolder::SetTimer(DateTime endTime, Callback onFinishTimer) {
    destTime = endTime;
    StartTimer(destTime, std::move(onFinishTimer));
}

void DeviceTimerHolder::TimerOff() {
    ShowText("--:--:--");
}

bool DeviceTimerHolder::IsEnd() const {
    return TimeLeft(destTime) <= TimeSpan::zero();
}

void DeviceTimerHolder::SetTimerWhenFinished(const Callback& onFinished) {
    BaseTickTimerHolder::SetTimerWhenFinished();
    if (onFinished) foundation::Guard("OnFinishTimer", onFinished);
}

}  // namespace game
