#include "game/board/abilities/custom_remove_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "engine/core/frame_loop.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <fmt/format.h>

namespace game {

using namespace board;

namespace {

engine::Task<> RemoveAsync(PlayGameController& controller, Ability& ability, std::vector<Tile*> targets,
                           std::vector<Tile*> affectedTiles, HitType hitType) {
    const InputLock inputLock(controller);
    const std::vector<TileLock> dropLocks = LockTiles(affectedTiles, TileLock::Kind::Drop);
    const TileLock centerLock(*targets[0], TileLock::Kind::Drop);
    engine::Task<> shown = ShowAbility(controller, ability, targets, affectedTiles, std::nullopt,
                                       [&controller, &ability, hitType](Tile& tile) {
                                           PlayTileExtension::Hit(tile, controller, hitType, &ability, false);
                                       });
    co_await shown;
}

}  // namespace

void CustomRemove(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                  std::vector<Tile*> affectedTiles, HitType hitType) {
    controller.Start(RemoveAsync(controller, ability, {targets.begin(), targets.end()},
                                 std::move(affectedTiles), hitType));
}

std::string RemoveSquareBombAbility::ToString() const {
    return fmt::format("(RemoveSquareBombAbility: {})", ExplosionRange());
}

engine::Task<> CustomRemoveRhombusBombAbility::Run(PlayGameController& controller,
                                                   std::span<Tile* const> targets) {
    // The cubes around the gap stay for a moment, so that the player sees what was hit.
    constexpr double settleSeconds = 0.2;
    if (targets.empty()) co_return;

    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    const std::vector<Tile*> affected = CalculateAffectedTiles(controller, *targets[0]);
    const std::vector<TileLock> dropLocks = LockTiles(affected, TileLock::Kind::Drop);
    engine::Task<> shown = ShowAbility(controller, *this, targets, affected, TileLock::Kind::Full,
                                       [this, &controller](Tile& tile) { Activate(tile, controller); });
    co_await shown;
    if (controller.View()) {
        co_await engine::Delay(settleSeconds, controller.CancellationToken());
    }
}

std::string CustomRemoveRhombusBombAbility::ToString() const {
    return fmt::format("(CustomRemoveRhombusBombAbility: {}, {})", ExplosionRange(), IsRhombus());
}

}  // namespace game
