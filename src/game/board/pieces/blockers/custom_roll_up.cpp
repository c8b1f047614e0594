/*
 * Narrows when a roll-up takes a splash or counts for a mission, and passes a change of its end
 * back along the path.
 */
#include "game/board/pieces/blockers/custom_roll_up.h"

#include "board/model/grid/tile.h"

namespace game {

using namespace board;

CustomRollUp::CustomRollUp(PathType type, Direction input, Direction output)
    : EntityKind(type, input, output) {
    Answer(Rule::CanPassThrough, false);
}

HitResult CustomRollUp::SplashHit(PlayGameController& controller, Tile& caller, HitType hitType,
                                  Entity* hitEntity, Tile& parentTile, board::Ability* hitAbility) {
    // A parent tile with two entities shields the roll-up, unless one of them is a TREASURE_GOAL.
    const bool isShared =
        parentTile.Entities().size() > 1 && !parentTile.HasEntity(EntityIndex::TREASURE_GOAL);
    if (isShared) return HitResult::NONE;
    return EntityKind::SplashHit(controller, caller, hitType, hitEntity, parentTile, hitAbility);
}

bool CustomRollUp::IsValidMission(const Tile* tile, const Entity* missionEntity) const {
    // Other path types do not count, so a roll-up over several tiles counts by its beginning
    // alone.
    return (Type() == PathType::BEGIN || Type() == PathType::SINGLE) &&
           EntityKind::IsValidMission(tile, missionEntity);
}

void CustomRollUp::ChangeEndRollUpTile(PlayGameController&, Tile& tile, RollUp& piece,
                                       board::Ability* hitAbility) {
    // Input leads to the preceding part; without a roll-up there, nothing changes.
    if (RollUp* const previous = On(tile.Neighbor(piece.Input()))) previous->ChangeType(*this, hitAbility);
}

}  // namespace game
