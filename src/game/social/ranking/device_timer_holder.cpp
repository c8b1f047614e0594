#include "game/social/ranking/device_timer_holder.h"

#include "foundation/diagnostics/guard.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

std::string DaysAndHours(TimeSpan span) {
    const auto days = std::chrono::duration_cast<std::chrono::days>(span);
    if (days.count() < 1) return BaseTimerHolder::GetDisplayByFormat(span);
    return fmt::format("{}D {:02}h", days.count(), std::chrono::hh_mm_ss(span - days).hours().count());
}

}  // namespace

DeviceTimerHolder::DeviceTimerHolder() {
    SetClock(platform::TimeBase::Device);
    SetFormat(DaysAndHours);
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
