/*
 * Applies a change of blockers after the move has settled. Each Activate asks HasAnyToChange first
 * and, if there is nothing to do, returns a finished result without waiting; otherwise
 * ChangeWhenSettled waits, runs ChangeTurn and forgets the fly-away targets.
 */
#include "game/board/steps/custom_turn_change_steps.h"

#include "game/board/abilities/custom_dynamic_fly_away_attack_strategy.h"
#include "game/board/steps/board_waits.h"

#include <functional>

namespace game {

using namespace board;

namespace {

// The closure is taken by value, so it lives in the coroutine through the wait; what it captures,
// the step and the controller, must outlast the wait as well.
engine::Task<StepResult> ChangeWhenSettled(PlayGameController& controller, std::function<void()> change) {
    co_await WaitForMoveToSettle(controller);
    change();
    ForgetFlyAwayTargets(controller);
    co_return StepResult::FINISHED;
}

engine::Task<StepResult> ChangeNothing() {
    co_return StepResult::FINISHED;
}

}  // namespace

engine::Task<StepResult> CustomCheckRegenerateStep::Activate(PlayGameController& controller, bool) {
    if (!HasAnyToChange(controller)) return ChangeNothing();
    return ChangeWhenSettled(controller, [this, &controller] { ChangeTurn(controller); });
}

engine::Task<StepResult> CustomCheckInvincibleChangeStep::Activate(PlayGameController& controller,
                                                                   bool timePaused) {
    if (timePaused || !HasAnyToChange(controller)) return ChangeNothing();
    return ChangeWhenSettled(controller, [this, &controller] { ChangeTurn(controller); });
}

}  // namespace game
