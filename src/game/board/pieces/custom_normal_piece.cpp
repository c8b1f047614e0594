/*
 * Ties the cube to the game's controller, which decides at creation whether it carries a treat and
 * renews the colour groups around a tile whose cube a hit has changed.
 */
#include "game/board/pieces/custom_normal_piece.h"

#include "game/board/setup/custom_play_game_controller.h"

namespace game {

void CustomNormalPiece::OnCreateInGame(board::PlayGameController& controller) {
    NormalPiece::OnCreateInGame(controller);
    isVuzezAriro = CustomPlayGameController::From(controller).EventCounter().CanCreateVuzezAriro();
}

board::HitResult CustomNormalPiece::Hit(board::PlayGameController& controller, board::Tile& parentTile,
                                        board::HitType hitType, board::Ability* hitAbility) {
    const board::HitResult result = NormalPiece::Hit(controller, parentTile, hitType, hitAbility);
    if (result.Changed) CustomPlayGameController::From(controller).UpdateColorConnected(parentTile);
    return result;
}

int CustomNormalPiece::CompareTo(const board::Entity* other) const {
    // Goes straight to Entity, past any comparison by NormalPiece. Null and other kinds give -1.
    return other && other->As<NormalPiece>() ? Entity::CompareTo(other) : -1;
}

}  // namespace game
