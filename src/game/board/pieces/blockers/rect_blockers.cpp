/*
 * Implements larger blockers that release something when they break, and two that differ in how
 * hits count. The first and third remember the ability behind the latest direct hit and hand it to
 * the ability they create on breaking, so Hit has to store it before the base class goes on.
 * Abilities are made in the controller's arena.
 */
#include "game/board/pieces/blockers/rect_blockers.h"

#include "board/abilities/tile_search_utility.h"
#include "board/model/controller/play_game_controller.h"
#include "game/board/abilities/blockers/custom_spread_piece_abilities.h"
#include "game/board/abilities/blockers/laying_abilities.h"

#include <vector>

namespace game {

using namespace board;

CustomDestroyWithShadeBlockerPiece::CustomDestroyWithShadeBlockerPiece(int durability, int durabilityMax,
                                                                       int width, int height)
    : EntityKind(durability, durabilityMax, width, height) {
    // A fixed answer, unlike that of the mixed blocker below, which is worked out from its state.
    Answer(Rule::CanMove, true);
}

HitResult CustomDestroyWithShadeBlockerPiece::Hit(PlayGameController& controller, Tile& parentTile,
                                                  HitType hitType, board::Ability* ability) {
    // Stored first because the base call may go on to break the piece, and CreateAbility then
    // reads it. Each direct hit overwrites the last, also with null. The pointer is not owned, and
    // MoveToCopy clears it so that a copied board does not refer to an ability of the old one.
    hitAbility = ability;
    return EntityKind::Hit(controller, parentTile, hitType, ability);
}

Ability* CustomDestroyWithShadeBlockerPiece::CreateAbility(PlayGameController& controller) const {
    return controller.Arena().Make<CustomAddShadeAbility>(*controller.GetTile(X(), Y()),
                                                          GetAffectedTiles(controller), hitAbility);
}

Ability* CustomDestroyWithSpreadTreasurePiece::GetSpreadAbility(PlayGameController& controller) const {
    // The span is empty, so no target tiles are named here. CreateTreasure must yield a piece,
    // since its result is dereferenced.
    return controller.Arena().Make<CustomSpreadTreasurePieceAbility>(
        SpreadCount(), *CreateTreasure(controller), std::span<Tile* const>(), spreadSeconds);
}

CustomDestroyWithPassableBlockerLockPiece::CustomDestroyWithPassableBlockerLockPiece(int durability,
                                                                                     int durabilityMax,
                                                                                     int width, int height)
    : EntityKind(EntityIndex::DESTROY_WITH_PASSABLE_BLOCKER_LOCK_PIECE, durability, durabilityMax, width,
                 height) {}

HitResult CustomDestroyWithPassableBlockerLockPiece::Hit(PlayGameController& controller, Tile& parentTile,
                                                         HitType hitType, board::Ability* ability) {
    hitAbility = ability;
    return EntityKind::Hit(controller, parentTile, hitType, ability);
}

// The tiles are gathered from the piece's own position and size, so both must still be valid at
// this point.
void CustomDestroyWithPassableBlockerLockPiece::OnBeforeDestroy(PlayGameController& controller) {
    std::vector<Tile*> tiles;
    TileSearchUtility::FindSquareTiles(controller, tiles, 1, X(), Y(), Width(), Height());
    SetAbility(controller.Arena().Make<CustomSpreadPassableBlockerLockAbility>(*controller.GetTile(X(), Y()),
                                                                               tiles, hitAbility));
}

HitResult CustomSpinHitPiece::CheckHit(const IncomingHit& hit) {
    // A piece that is not ready ignores the hit entirely: no layer is lost and no tile is closed.
    if (!IsReady()) return HitResult::NONE;
    const HitResult result = Wear();
    // Closes only after a hit that took effect; one that changed nothing leaves the piece open to
    // the next.
    if (result.Changed) CloseTo(hit);
    return result;
}

// The type also sets when splash hits start to count. A toast of durability 3 refuses them at 3
// and 2 and accepts them at 1; a fridge of durability 8 refuses them at 8 and 7 and accepts them
// from 6 down.
CustomMixedBlockerPiece::CustomMixedBlockerPiece(int durability, Type type, int width, int height)
    : EntityKind(EntityIndex::MIXED_BLOCKER_PIECE, durability, width, height) {
    SetDisplayType(static_cast<int>(type));
    SetShield(Shield::Always);
    // A level sets the type on a copy of the template.
    AnswerByState(Rule::CanMove);
}

}  // namespace game
