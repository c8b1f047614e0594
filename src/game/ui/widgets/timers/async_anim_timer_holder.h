#pragma once

#include "engine/core/tasks/task_scope.h"
#include "engine/motion/tween.h"
#include "game/ui/widgets/timers/base_timer_holder.h"

#include <memory>

namespace game {

// Turns a clock's second hand as it counts, also while its object is switched off. A start is ignored while
// it counts.
class AsyncAnimTimerHolder final : public BaseTimerHolder {
public:
    using BaseTimerHolder::StartTimer;
    void StartTimer(engine::Moment destTime, Callback onFinished = {}) override;
    void StopTimer() override;
    void SetTimerWhenFinished(const Callback& onFinished = {}) override;

    void WhenDestroyed() override { StopTimer(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> AsyncUpdateTimer(engine::Moment destTime, Callback onFinished);
    void Rest();

    engine::SceneObject* secondHandTransform = nullptr;
    bool isOnGoing = false;
    engine::Tween turn;
    std::unique_ptr<engine::TaskScope> counting;
};

}  // namespace game
