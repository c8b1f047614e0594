/*
 * Limits conversion to pieces with index NORMAL_PIECE that the Glintberry check does not match;
 * CanConvert adds that no fly-away may be counted on the tile.
 */
#include "game/board/abilities/custom_rainbow_convert_strategy.h"

#include "game/board/pieces/glintberry.h"

namespace game {

using namespace board;

bool CustomRainbowConvertStrategy::HasConvertTargetEntity(const Tile& tile) const {
    return tile.Piece() && tile.Piece()->Index() == EntityIndex::NORMAL_PIECE &&
           !Glintberry::CheckEntity(tile);
}

bool CustomRainbowConvertStrategy::CanConvert(const Tile& tile) const {
    return HasConvertTargetEntity(tile) && tile.FlyAwayCount() == 0;
}

}  // namespace game
