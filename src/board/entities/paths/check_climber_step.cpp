/*
 * Runs the climbers' turn as three strategies in a fixed order: clear the top, rise, make new
 * climbers. The strategies are called one after the other, and the step then waits for all the
 * tasks they returned together.
 */
#include "board/entities/paths/check_climber_step.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

#include <algorithm>

namespace board {

CheckClimberStep::CheckClimberStep(std::unique_ptr<IClimberHandleTopStrategy> top,
                                   std::unique_ptr<IClimberRiseStrategy> rise,
                                   std::unique_ptr<IClimberChangeStrategy> change)
    : climberHandleTopStrategy(std::move(top)),
      climberRiseStrategy(rise ? std::move(rise) : std::make_unique<ClimberRiseImpassableWallStrategy>()),
      climberChangeStrategy(change ? std::move(change) : std::make_unique<ClimberChangePieceStrategy>()) {}

engine::Task<StepResult> CheckClimberStep::Activate(PlayGameController& controller, bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    std::vector<Tile*> startTiles;
    // These are the upper ends from which the rise works downwards; a board without one skips all
    // three strategies.
    std::ranges::copy_if(controller.Tiles(), std::back_inserter(startTiles), [](const Tile* tile) {
        return tile->RiseDirectionTiles().empty() || tile->HasCreator();
    });
    if (startTiles.empty()) co_return StepResult::FINISHED;

    if (climberHandleTopStrategy) climberHandleTopStrategy->HandleTopClimbers(controller);
    // The swaps keep their tile locks until the step ends. Only the shown task is moved out, so
    // ChangeClimbers still finds those tiles locked and leaves them alone.
    std::vector<ClimberSwap> swaps = climberRiseStrategy->RiseClimbers(controller, startTiles);
    TaskGroup work;
    for (ClimberSwap& swap : swaps)
        work.Add(std::move(swap.shown));
    for (engine::Task<>& creation : climberChangeStrategy->ChangeClimbers(controller))
        work.Add(std::move(creation));
    co_await work.End();
    co_return StepResult::FINISHED;
}

}  // namespace board
