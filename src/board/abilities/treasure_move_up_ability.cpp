/*
 * Swaps treasures with a tile in their rising direction, all at the same time. Run first picks the
 * treasure tiles, lets the view prepare while those tiles are locked, then starts the lifts and
 * waits for all of them before the view finishes. Without a view on both the ability and the
 * controller, only the lifts remain. The targets are merely passed to the view; they do not limit
 * which treasures move.
 */
#include "board/abilities/treasure_move_up_ability.h"

#include "board/abilities/ability_view.h"
#include "board/entities/paths/tile_exchange.h"
#include "board/entities/paths/treasure.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "board/model/rules/interaction_helper.h"

#include <algorithm>
#include <map>

namespace board {

bool TreasureMoveUpAbility::CanTarget(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::TREASURE_PIECE) && !tile.IsLocked() && tile.CanMove() &&
           !tile.GravityRiseDirectionTiles().empty();
}

bool TreasureMoveUpAbility::CanSwap(const Tile& tile) const {
    return tile.CanMove();
}

engine::Task<> TreasureMoveUpAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    std::vector<Tile*> treasureTiles;
    // Goes from the last tile of the board to the first, and the lifts start in that same order.
    std::copy_if(controller.Tiles().rbegin(), controller.Tiles().rend(), std::back_inserter(treasureTiles),
                 [this](const Tile* tile) { return CanTarget(*tile); });
    if (View() && controller.View()) {
        co_await Prepare(controller, targets, treasureTiles);
    }
    TaskGroup swaps;
    for (Tile* tile : treasureTiles)
        swaps.Add(Lift(controller, *tile));
    co_await swaps.End();
    if (View() && controller.View()) {
        co_await View()->OnAfterRun(*controller.View(), *this, targets, treasureTiles);
    }
}

engine::Task<> TreasureMoveUpAbility::Prepare(PlayGameController& controller, std::span<Tile* const> targets,
                                              std::span<Tile* const> treasureTiles) {
    // The locks belong to this coroutine, so whatever the view has not unlocked is released when
    // Prepare ends, before the first lift.
    const auto locks = std::make_shared<std::map<const Tile*, TileLock>>();
    for (Tile* tile : treasureTiles)
        locks->emplace(tile, TileLock(*tile));
    // A view may keep the callback longer than the board lives.
    const TileCallback unlock = [weak = std::weak_ptr(locks)](Tile& tile) {
        // Once the locks are gone the callback does nothing; unlocking the same tile twice is
        // harmless as well.
        if (const auto held = weak.lock()) held->erase(&tile);
    };
    co_await View()->OnPrepareAbility(*controller.View(), *this, targets, treasureTiles, unlock);
}

engine::Task<> TreasureMoveUpAbility::Lift(PlayGameController& controller, Tile& tile) const {
    // Looked at again because the board may have changed while the view was preparing.
    if (!tile.GetEntity<TreasurePiece>()) return {};
    for (Tile* above : tile.GravityRiseDirectionTilesExceptPortal()) {
        // The first partner that fits is taken and the rest are ignored. If none fits, the
        // treasure stays where it is and the task is already finished.
        if (CanSwap(*above) && TileExchange::CanSwap(tile, *above))
            return InteractionHelper::SwapAsync(controller, tile, *above, SwapReason::NONE);
    }
    return {};
}

}  // namespace board
