#include "game/board/abilities/custom_hit_all_ability.h"

#include "board/abilities/ability_effect.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {

using namespace board;

engine::Task<> CustomHitAllAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    SetTileOnActivated(*targets[0]);
    const InputLock inputLock(controller);
    const std::vector<Tile*> affected = CalculateAffectedTiles(controller, *targets[0]);
    const std::vector<TileLock> dropLocks = LockTiles(affected, TileLock::Kind::Drop);
    // Rainbows that this sets off leave out what the blast has not reached yet.
    engine::Task<> shown = ShowAbility(controller, *this, targets, affected, TileLock::Kind::Rainbow,
                                       [this, &controller](Tile& tile) { Activate(tile, controller); });
    co_await shown;
}

}  // namespace game
