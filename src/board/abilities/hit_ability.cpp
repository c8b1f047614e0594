/*
 * Fires an ability whose pattern of tiles comes from GetAffectedTiles, which also decides whether
 * it can fire at all. Run hands the pattern to ShowAbility, started on the controller, and
 * Activate then hits each tile as the effect calls back.
 */
#include "board/abilities/hit_ability.h"

#include "board/abilities/ability_effect.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/rules/editor_logger.h"

#include <fmt/format.h>

namespace board {

engine::Task<> HitAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    const std::optional<std::vector<Tile*>> affected = GetAffectedTiles(controller, targets);
    if (!affected) {
        EditorLogger::LogWarning(
            fmt::format("<color=yellow>AffectedTiles Not Found. {}</color>", ToString()));
        return {};
    }
    // An implementation of GetAffectedTiles must give none for empty targets, because the first
    // one is read here. The spread is merged before the effect starts, since Activate passes it on
    // with each hit.
    SetTileOnActivated(*targets[0]);
    MergeSpread(targets[0]->CanInfectSpread());
    controller.Start(ShowAbility(controller, *this, targets, *affected, TileLock::Kind::Full,
                                 [this, &controller](Tile& tile) { Activate(tile, controller); }));
    return {};
}

bool HitAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanFireFrom(controller, targets) && GetAffectedTiles(controller, targets).has_value();
}

// An ability that cannot fire from this tile gives an empty list here, not an error.
std::vector<Tile*> HitAbility::CalculateAffectedTiles(PlayGameController& controller, Tile& start) {
    return GetAffectedTiles(controller, start.AsSpan()).value_or(std::vector<Tile*>());
}

void HitAbility::Activate(Tile& target, PlayGameController& controller) {
    PlayTileExtension::Hit(target, controller, HitType(), this, HasSpread());
}

}  // namespace board
