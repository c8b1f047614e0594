#include "game/board/pieces/special_pieces.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/model/controller/play_game_controller.h"

namespace game {

void CustomLinePiece::OnBeforeDestroy(board::PlayGameController& controller) {
    LinePiece::OnBeforeDestroy(controller);
}

void CustomBombPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    BombPiece::OnBeforeDestroy(controller);
}

void CustomRainbowPiece::OnCreateInGame(board::PlayGameController& controller) {
    if (Color() == board::ColorIndex::RANDOM) SetColor(controller.CalculateRandomColor());
}

void CustomRainbowPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    ColoredRainbowPiece::OnBeforeDestroy(controller);
}

board::Entity* CustomFlyAwayPiece::CopyTo(board::Arena& arena) const {
    auto* const copy = arena.Make<CustomFlyAwayPiece>(*this);
    copy->landAbility = board::Ability::CloneIfAny(landAbility, arena);
    return copy;
}

void CustomFlyAwayPiece::SetRainbowAbility(board::Arena& arena) {
    landAbility = arena.Make<board::RemoveRhombusBombAbility>(0, true);
}

void CustomFlyAwayPiece::OnBeforeDestroy(board::PlayGameController& controller) {
    FlyAwayPiece::OnBeforeDestroy(controller);
}

}  // namespace game
