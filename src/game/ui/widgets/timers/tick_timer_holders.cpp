/*
 * Timers that run the shared countdown as a routine of their component, which ties it to the
 * object's activity. The animated one adds its clock's states around the same start and finish.
 */
#include "game/ui/widgets/timers/tick_timer_holders.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/animator_constant.h"

namespace game {

void BaseTickTimerHolder::StartTimer(engine::Moment destTime, Callback onFinished) {
    StopTimer();
    StartRoutine(CountDown(destTime, std::move(onFinished)));
}

void TickAnimTimerHolder::StartTimer(engine::Moment destTime, Callback onFinished) {
    // First, for the time may be over already.
    clockAnimator->Play(AnimatorConstant::On);
    BaseTickTimerHolder::StartTimer(destTime, std::move(onFinished));
}

// Also reached without a count, when SetTimerText finds no time left; the clock goes idle then
// too.
void TickAnimTimerHolder::SetTimerWhenFinished(const Callback& onFinished) {
    BaseTickTimerHolder::SetTimerWhenFinished(onFinished);
    clockAnimator->Play(AnimatorConstant::Idle);
}

void TickAnimTimerHolder::Describe(engine::Fields& fields) {
    BaseTickTimerHolder::Describe(fields);
    fields.Add("clockAnimator", clockAnimator);
}

}  // namespace game
