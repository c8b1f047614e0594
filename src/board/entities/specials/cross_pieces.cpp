/*
 * Arms three pieces at the last moment: OnBeforeDestroy makes the ability in the controller's
 * arena and sets it on the piece that is about to go. The colour that CrossPiece passes on is
 * therefore the one it has when it breaks.
 */
#include "board/entities/specials/cross_pieces.h"

#include "board/abilities/ray_hit_abilities.h"
#include "board/model/controller/play_game_controller.h"

namespace board {

void CrossPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveDiagonalCrossAbility>(Color()));
}

ShortCrossPiece::ShortCrossPiece(ColorIndex color)
    : EntityKind(EntityIndex::SHORT_CROSS_PIECE, ColorParameter(color)) {
    Answer(Rule::HasSingleTouchActivation, false);
    // Asked anew through AnswerNow, because the answer depends on the current colour; a fixed one
    // would go stale when the colour changes.
    AnswerByState(Rule::CanMatch);
}

void ShortCrossPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveShortCrossAbility>(true));
}

void CrossExplosionPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<RemoveShortDiagonalAbility>());
}

}  // namespace board
