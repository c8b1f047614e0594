/*
 * Picks the ability that each special piece sets off when it is destroyed, made in the
 * controller's arena just before, from the colour, direction or range that the piece has then.
 * What a rainbow gave beforehand is kept: the bomb remembers it by a flag, the flying piece by a
 * landAbility that is not null.
 */
#include "game/board/pieces/special_pieces.h"

#include "board/model/controller/play_game_controller.h"
#include "game/board/abilities/custom_fly_away_abilities.h"
#include "game/board/abilities/custom_rainbow_target_color_ability.h"
#include "game/board/abilities/custom_remove_abilities.h"

namespace game {

void CustomLinePiece::OnBeforeDestroy(board::PlayGameController& controller) {
    SetAbility(controller.Arena().Make<CustomRemoveLineWithSpreadAbility>(LineDirection(), Color(), true));
}

void CustomBombPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    // A rainbow's bomb already holds the shared blast, which a new ability would replace.
    if (!isRainbow) SetAbility(controller.Arena().Make<CustomRemoveSquareBombAbility>(explosionRange));
}

board::HitResult CustomRainbowPiece::Hit(board::PlayGameController&, board::Tile&, board::HitType hitType,
                                         board::Ability*) {
    if (hitType == board::HitType::CHAIN_MERGE) return board::HitResult::NONE;
    return {.Changed = true, .Destroyed = true, .PreventHit = false};
}

void CustomRainbowPiece::OnCreateInGame(board::PlayGameController& controller) {
    // Settled at creation, because the ability made later takes its target from this colour.
    if (Color() == board::ColorIndex::RANDOM) SetColor(controller.CalculateRandomColor());
}

void CustomRainbowPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    // Hit reports destruction each time, so this may run again; a piece already DESTROYED gets no
    // ability.
    const bool isGone = MatchState() == board::MatchState::DESTROYED;
    SetAbility(isGone ? nullptr : controller.Arena().Make<CustomRainbowTargetColorAbility>(Color()));
}

board::Entity* CustomFlyAwayPiece::CopyTo(board::Arena& arena) const {
    auto* const copy = arena.Make<CustomFlyAwayPiece>(*this);
    // The copy constructor took over the pointer, which still leads to the original's ability. The
    // clone gives the copy one in its own arena.
    copy->landAbility = board::Ability::CloneIfAny(landAbility, arena);
    return copy;
}

void CustomFlyAwayPiece::SetRainbowAbility(board::Arena& arena) {
    landAbility = arena.Make<CustomRemoveRhombusBombAbility>(0, true);
}

void CustomFlyAwayPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    board::Arena& arena = controller.Arena();
    // Fills in only what neither a rainbow nor SetLandAbility has set. The range 1 takes in the
    // neighbours, where a rainbow's 0 keeps to the landing tile.
    if (!landAbility) landAbility = arena.Make<CustomRemoveRhombusBombAbility>(1, true);
    SetAbility(
        arena.Make<CustomDynamicFlyAwayAbility>(controller.Initializer().FlyCount(), nullptr, landAbility));
}

}  // namespace game
