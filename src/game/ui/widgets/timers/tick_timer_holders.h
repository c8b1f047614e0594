#pragma once

#include "game/ui/widgets/timers/base_timer_holder.h"

namespace engine {
class Animator;
}

namespace game {

// Counts while its object is active: switched off, it ends without calling back. A second start replaces the
// first.
class BaseTickTimerHolder : public BaseTimerHolder {
public:
    using BaseTimerHolder::StartTimer;
    void StartTimer(engine::Moment destTime, Callback onFinished = {}) override;
    void StopTimer() override { StopRoutines(); }
};

class TickTextTimerHolder final : public BaseTickTimerHolder {};

// With a clock that plays "on" while it counts, and "idle" when it has finished.
class TickAnimTimerHolder final : public BaseTickTimerHolder {
public:
    using BaseTimerHolder::StartTimer;
    void StartTimer(engine::Moment destTime, Callback onFinished = {}) override;
    void SetTimerWhenFinished(const Callback& onFinished = {}) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Animator* clockAnimator = nullptr;
};

}  // namespace game
