#pragma once

#include "board/entities/collectors/collect_color_piece.h"

namespace board {

// Loses its colours to the matches beside it, and one that chance picks to every direct hit.
class MultiColorBlockerPiece : public EntityKind<MultiColorBlockerPiece, BaseCollectColorPiece> {
public:
    MultiColorBlockerPiece(const std::vector<std::string>& colorNames, int width, int height);

    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override;
};

}  // namespace board
