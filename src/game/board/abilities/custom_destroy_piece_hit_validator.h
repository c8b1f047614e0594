#pragma once

#include "board/model/controller/play_tile_extension.h"

namespace game {

// Hits everything on the tile from the shade up, whatever lies over it.
class CustomDestroyPieceHitValidator final : public board::IHitValidator {
public:
    void Validate(board::Tile& tile, board::PlayGameController& controller, board::HitType hitType,
                  board::Ability* hitAbility) override;
};

}  // namespace game
