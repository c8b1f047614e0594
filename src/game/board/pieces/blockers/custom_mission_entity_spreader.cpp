/*
 * Makes the spreader destructible and responsive to destruction, and supplies the ability by which
 * it spreads.
 */
#include "game/board/pieces/blockers/custom_mission_entity_spreader.h"

#include "board/model/controller/play_game_controller.h"
#include "game/board/abilities/blockers/custom_spread_piece_abilities.h"

namespace game {

using namespace board;

CustomMissionEntitySpreader::CustomMissionEntitySpreader(const Entity* entity) : EntityKind(entity) {
    Answer({Rule::CanDestroy, Rule::ReactsToDestruction}, true);
}

bool CustomMissionEntitySpreader::OnDestroyEntity(PlayGameController& controller, Tile&, Tile&, Entity&) {
    // True once nothing more can be spread; until then the spreader stays.
    return !CanSpreadable(controller);
}

Ability& CustomMissionEntitySpreader::GetSpreadAbility(const IncomingHit& hit, const Entity& createdEntity,
                                                       std::span<Tile* const> ignoreTiles) const {
    constexpr double timeOut = 3;
    // Made in the arena of the controller, not on the stack, because the reference is used after
    // this method returns.
    auto& ability =
        *hit.controller.Arena().Make<CustomSpreadPieceNearbyAbility>(1, createdEntity, ignoreTiles, timeOut);
    ability.SetHitAbility(hit.ability);
    return ability;
}

}  // namespace game
