/*
 * Suspends a step until the board meets a condition. Three predicates each describe one kind of
 * activity, and WaitWhile turns a predicate into a wait that ends when it is false or the play's
 * token is cancelled. The public functions differ in the predicate they pass, so what counts as
 * finished is decided there.
 */
#include "game/board/steps/board_waits.h"

#include "engine/core/tasks/waits.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>
#include <functional>

namespace game {

using namespace board;

namespace {

bool IsAnythingMoving(PlayGameController& controller) {
    return std::ranges::any_of(controller.PlayingTiles(), [](const Tile* tile) {
        return std::ranges::any_of(tile->Entities(), &Entity::IsMoving);
    });
}

// Moving pieces do not count here, so a wait on this can end while some still fall.
bool IsEffectUnderWay(PlayGameController& controller) {
    const auto& play = CustomPlayGameController::From(controller);
    return play.IsLockedInput() || play.IsCollecting() ||
           std::ranges::any_of(controller.PlayingTiles(),
                               [](const Tile* tile) { return tile->FlyAwayCount() > 0; });
}

// Looks at tile locks as well as movement, but not at IsCollecting.
bool IsBoardBusy(PlayGameController& controller) {
    const auto isHeld = [](const Tile* tile) {
        return tile->IsLocked() || tile->IsLockedDrop() || tile->FlyAwayCount() > 0;
    };
    return CustomPlayGameController::From(controller).IsLockedInput() ||
           std::ranges::any_of(controller.PlayingTiles(), isHeld) || IsAnythingMoving(controller);
}

engine::Task<> WaitWhile(bool (*condition)(PlayGameController&), PlayGameController& controller) {
    const std::function<bool()> isOver = [condition, &controller] { return !condition(controller); };
    co_await engine::WaitUntil(isOver, controller.CancellationToken());
}

}  // namespace

engine::Task<> WaitForMoveToSettle(PlayGameController& controller) {
    constexpr double momentSeconds = 0.35;
    if (!controller.View()) co_return;
    co_await WaitWhile(IsEffectUnderWay, controller);
    // If effects end at 2.0 seconds, the second look comes at about 2.35; one that began at 2.2
    // and still runs prolongs the wait.
    co_await engine::Delay(momentSeconds, controller.CancellationToken());
    // What the move has set off only meanwhile belongs to it too.
    co_await WaitWhile(IsEffectUnderWay, controller);
}

engine::Task<> WaitForPiecesToRest(PlayGameController& controller) {
    return WaitWhile(IsAnythingMoving, controller);
}

engine::Task<> Glintberry::SolverAsync(PlayGameController& controller) {
    return WaitWhile(IsBoardBusy, controller);
}

}  // namespace game
