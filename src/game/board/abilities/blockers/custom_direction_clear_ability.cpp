/*
 * Runs the ability from its first target: activates that tile, merges in its spread, finds the
 * tiles in the clear direction and hits them while input and falling are locked.
 */
#include "game/board/abilities/blockers/custom_direction_clear_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_tile_extension.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <vector>

namespace game {

using namespace board;

engine::Task<> CustomDirectionClearAbility::Run(PlayGameController& controller,
                                                std::span<Tile* const> targets) {
    if (targets.empty()) co_return;
    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    std::vector<Tile*> ray;
    TileSearchUtility::FindAdjacentTile(controller, targets[0], ClearDirection(), ray);
    // HasSpread() is read at each hit, so MergeSpread has to come before.
    const auto clear = [this, &controller](Tile& tile) {
        PlayTileExtension::HitInfinite(tile, controller, HitType::ABILITY, this, HasSpread());
    };

    // The locks are locals of the coroutine, so they last until the co_await is over. They go in
    // reverse order: the tiles' first, the input's last.
    const InputLock inputLock(controller);
    const std::vector<TileLock> dropLocks = LockTiles(ray, TileLock::Kind::Drop);
    engine::Task<> shown = ShowAbility(controller, *this, targets, ray, std::nullopt, clear);
    co_await shown;
}

}  // namespace game
