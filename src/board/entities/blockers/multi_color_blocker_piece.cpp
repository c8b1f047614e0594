/*
 * Answers a direct hit by drawing one of the colours still wanted and passing it to RemoveColor,
 * which the hit's result comes from.
 */
#include "board/entities/blockers/multi_color_blocker_piece.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

MultiColorBlockerPiece::MultiColorBlockerPiece(const std::vector<std::string>& colorNames, int width,
                                               int height)
    : EntityKind(EntityIndex::MULTI_COLOR_BLOCKER_PIECE, colorNames, width, height) {}

HitResult MultiColorBlockerPiece::Hit(PlayGameController& controller, Tile&, HitType,
                                      board::Ability* hitAbility) {
    const std::vector<int> colors = ColorIndices();
    // The draw below serves as an index, so a list with no colours left has to end here.
    if (colors.empty()) return HitResult::NONE;
    const int drawn = controller.Random().Next(0, static_cast<int>(colors.size()));
    return RemoveColor(controller, hitAbility, colors[static_cast<size_t>(drawn)]);
}

}  // namespace board
