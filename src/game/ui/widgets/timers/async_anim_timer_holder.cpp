/*
 * Runs the countdown in a task scope of its own instead of the component's routines, and moves the
 * hand at each tick. Stopping and finishing both end in Rest, which allows the next start.
 */
#include "game/ui/widgets/timers/async_anim_timer_holder.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"

namespace game {

using namespace engine;

void AsyncAnimTimerHolder::StartTimer(Moment destTime, Callback onFinished) {
    if (std::exchange(isOnGoing, true)) return;
    if (!counting) counting = std::make_unique<TaskScope>("countdown");
    counting->Run(AsyncUpdateTimer(destTime, std::move(onFinished)));
}

Task<> AsyncAnimTimerHolder::AsyncUpdateTimer(Moment destTime, Callback onFinished) {
    // Eight ticks of -45 bring the hand round once.
    return CountDown(destTime, std::move(onFinished),
                     [this] { turn = RotateBy(*secondHandTransform, -45, 0.02).SetEase(Ease::Linear); });
}

void AsyncAnimTimerHolder::StopTimer() {
    // The count goes first, so that no later tick can turn the hand after Rest.
    counting.reset();
    Rest();
}

void AsyncAnimTimerHolder::SetTimerWhenFinished(const Callback& onFinished) {
    BaseTimerHolder::SetTimerWhenFinished(onFinished);
    Rest();
}

void AsyncAnimTimerHolder::Rest() {
    isOnGoing = false;
    // Killed before the angle is set, or a running turn would move the hand off zero again.
    turn.Kill();
    if (secondHandTransform) secondHandTransform->SetWorldAngle(0);
}

void AsyncAnimTimerHolder::Describe(Fields& fields) {
    BaseTimerHolder::Describe(fields);
    fields.Add("secondHandTransform", secondHandTransform);
}

}  // namespace game
