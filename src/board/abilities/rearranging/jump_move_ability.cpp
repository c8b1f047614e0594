/*
 * Carries an entity from its old tiles to its new ones in stages. Run takes it off the board,
 * awaits the preparation, puts it down and starts two tasks side by side: one restores the tiles
 * left behind, the other plays the landing and hides what lies under the entity. Both tasks read
 * fromTiles or toTiles, which Run fills at its start, so the ability has to outlive them.
 */
#include "board/abilities/rearranging/jump_move_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/rearranging/hide_or_restore_ability.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace board {
namespace {

std::vector<TileLock> LockWithDrops(std::span<Tile* const> tiles) {
    std::vector<TileLock> locks = LockTiles(tiles, TileLock::Kind::Full);
    for (Tile* tile : tiles)
        locks.emplace_back(*tile, TileLock::Kind::Drop);
    return locks;
}

engine::Task<> HideOrRestore(PlayGameController& controller, std::span<Tile* const> tiles,
                             HideOrRestoreAbility::Action action) {
    return controller.Arena()
        .Make<HideOrRestoreAbility>(tiles, action, HideReason::BOSS_MOVE)
        ->Run(controller, {});
}

// An entity must not be left in the air, nor over pieces that are still in play, because something on its way
// has failed.
engine::Task<> LogJumpFailure(engine::Task<> task) {
    try {
        engine::Task<> running = std::move(task);
        co_await running;
    } catch (const engine::TaskCancelled&) {
        // Cancelling has to get through, or the jump would go on in spite of it.
        throw;
    } catch (const std::exception& error) {
        // The error ends here, so the caller carries on with its next step.
        foundation::Debugger::Error(fmt::format("JumpMoveAbility: {}", error.what()));
    }
}

}  // namespace

engine::Task<> JumpMoveAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    fromTiles = moveData.CalculateFromTiles(controller);
    toTiles = moveData.CalculateToTiles(controller);
    for (Tile* tile : fromTiles)
        tile->RemoveEntity(moveData.targetEntity);
    // Taken before the first wait and handed on to Land, so that the landing tiles stay locked
    // without a gap.
    std::vector<TileLock> landingLocks = LockWithDrops(toTiles);
    co_await LogJumpFailure(Prepare(controller, targets));
    for (Tile* tile : toTiles)
        tile->AddOrUpdateEntity(*moveData.targetEntity);
    Jump(controller, std::move(landingLocks));
}

engine::Task<> JumpMoveAbility::Prepare(PlayGameController& controller, std::span<Tile* const> targets) {
    // Nothing may fall in before what was hidden there is back.
    const std::vector<TileLock> dropLocks = LockTiles(fromTiles, TileLock::Kind::Drop);
    engine::Task<> prepared = OwnView::Prepare(controller, *this, targets, fromTiles, [](Tile&) {});
    co_await prepared;
}

void JumpMoveAbility::Jump(PlayGameController& controller, std::vector<TileLock> landingLocks) {
    // An entity new on the board has left no tiles, so nothing is restored and abilityOnJump does
    // not run.
    if (!fromTiles.empty()) {
        std::vector<TileLock> locks = LockWithDrops(fromTiles);
        engine::Task<> restored = HideOrRestore(controller, fromTiles, HideOrRestoreAbility::Action::Restore);
        controller.Start(Then(std::move(restored), [this, &controller, locks = std::move(locks)]() mutable {
            // The locks go first, so that the ability does not run under them.
            locks.clear();
            if (abilityOnJump) controller.Start(abilityOnJump->Run(controller, fromTiles));
        }));
    }
    controller.Start(Land(controller, std::move(landingLocks)));
}

engine::Task<> JumpMoveAbility::Land(PlayGameController& controller, std::vector<TileLock> landingLocks) {
    // Owned by this coroutine, the locks last until the hiding at the end is over.
    const std::vector<TileLock> locks = std::move(landingLocks);
    co_await LogJumpFailure(OwnView::Run(controller, *this, fromTiles, toTiles));
    if (abilityOnLand) {
        co_await LogJumpFailure(abilityOnLand->Run(controller, toTiles));
    }
    // Comes last, so that abilityOnLand runs before the pieces here are hidden.
    co_await HideOrRestore(controller, toTiles, HideOrRestoreAbility::Action::Hide);
}

}  // namespace board
