/*
 * Hits the entities of a tile one after the other, from the last in sorted order to the first, and
 * records a result for each, without stopping at the one that takes the hit.
 */
#include "game/board/abilities/custom_destroy_piece_hit_validator.h"

namespace game {

using namespace board;

void CustomDestroyPieceHitValidator::Validate(Tile& tile, PlayGameController& controller, HitType hitType,
                                              Ability* hitAbility) {
    hitResults.clear();
    // The walk runs over an array of its own, so entities that leave the tile when hit do not
    // shift it.
    const EntityArray standing = tile.Entities().Sorted();
    for (int place = standing.size() - 1; place >= 0; --place) {
        Entity& entity = *standing[place];
        // The shade is let through by name; other layers below the piece are left alone.
        if (entity.Layer() != Layer::SHADE && entity.Layer() < Layer::PIECE) continue;
        const HitResult result = PlayTileExtension::HitEntity(tile, controller, entity, hitType, hitAbility);
        hitResults.push_back({result, &entity});
        // It can be hit again in this turn.
        if (result.Changed && !result.Destroyed) entity.SetMatchState(MatchState::READY);
    }
}

}  // namespace game
