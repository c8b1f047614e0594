/*
 * Fires removing abilities along two paths. CustomRemove starts RemoveAsync on the controller and
 * returns, so the hits land after its caller has moved on; the rhombus bomb runs as its own
 * coroutine, which its caller can await to the end. Both hold drop locks on the affected tiles
 * while ShowAbility calls back for the tiles to hit. Marker abilities take no part in firing and
 * just lend their name to a hit.
 */
#include "game/board/abilities/custom_remove_abilities.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <fmt/format.h>

namespace game {

using namespace board;

namespace {

// The tile lists come by value because the caller's span may be gone while this still runs; both
// abilities are references and have to outlive it. The targets must not be empty.
engine::Task<> RemoveAsync(PlayGameController& controller, Ability& ability, std::vector<Tile*> targets,
                           std::vector<Tile*> affectedTiles, HitType hitType, Ability& hitAbility) {
    const InputLock inputLock(controller);
    const std::vector<TileLock> dropLocks = LockTiles(affectedTiles, TileLock::Kind::Drop);
    // Locked on its own, as the affected tiles need not include the centre.
    const TileLock centerLock(*targets[0], TileLock::Kind::Drop);
    engine::Task<> shown =
        ShowAbility(controller, ability, targets, affectedTiles, std::nullopt,
                    [&controller, &hitAbility, hitType](Tile& tile) {
                        PlayTileExtension::Hit(tile, controller, hitType, &hitAbility, false);
                    });
    co_await shown;
}

}  // namespace

engine::Task<> MarkerAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    // Called for its warning; the answer is dropped and an empty task handed back.
    CanUseAbility(controller, targets);
    return {};
}

bool MarkerAbility::CanUseAbility(PlayGameController&, std::span<Tile* const>) {
    foundation::QorviLogger::LogWarning(
        fmt::format("{} only marks hits: firing is not implemented", ToString()));
    return false;
}

Ability* MakeWideCrossMarker(PlayGameController& controller) {
    return controller.Arena().Make<CustomRemoveWideHorizontalAbility>();
}

void CustomRemove(PlayGameController& controller, Ability& ability, std::span<Tile* const> targets,
                  std::vector<Tile*> affectedTiles, HitType hitType, Ability* abilityToEntity) {
    // Without a view the substitute is passed over and the hits carry the ability itself.
    Ability& hitAbility = abilityToEntity && controller.View() ? *abilityToEntity : ability;
    controller.Start(RemoveAsync(controller, ability, {targets.begin(), targets.end()},
                                 std::move(affectedTiles), hitType, hitAbility));
}

std::string RemoveSquareBombAbility::ToString() const {
    return fmt::format("(RemoveSquareBombAbility: {})", ExplosionRange());
}

engine::Task<> CustomRemoveRhombusBombAbility::Run(PlayGameController& controller,
                                                   std::span<Tile* const> targets) {
    // The cubes around the gap stay for a moment, so that the player sees what was hit.
    constexpr double settleSeconds = 0.2;
    // The steps below read targets[0].
    if (targets.empty()) co_return;

    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    const std::vector<Tile*> affected = CalculateAffectedTiles(controller, *targets[0]);
    // These last until the coroutine ends, so the affected tiles stay held during the delay after
    // the effect too.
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
