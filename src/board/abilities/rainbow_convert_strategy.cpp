/*
 * Default choice of what a rainbow converts: plain pieces of one real colour that are neither
 * shielded nor in flight, listed in board order. PickColor supplies a random colour outside the
 * excluded ones.
 */
#include "board/abilities/rainbow_convert_strategy.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

namespace board {

bool DefaultRainbowConvertStrategy::HasConvertTargetEntity(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::NORMAL_PIECE) || tile.HasEntity(EntityIndex::PLUMETH_PIECE);
}

std::optional<std::vector<Tile*>> DefaultRainbowConvertStrategy::GetAffectedTilesForConvert(
    PlayGameController& controller, ColorIndex color) const {
    // An unreal colour gives no list, as opposed to an empty one for a colour without targets.
    if (!color.IsRealColor()) return std::nullopt;
    std::vector<Tile*> tiles;
    for (Tile* tile : controller.PlayingTiles()) {
        // CanConvert is virtual, so a subclass can narrow or widen the list without repeating the
        // scan.
        if (CanConvert(*tile) && PlayTileExtension::GetColor(tile) == color) tiles.push_back(tile);
    }
    return tiles;
}

bool DefaultRainbowConvertStrategy::CanConvert(const Tile& tile) const {
    return HasConvertTargetEntity(tile) && !tile.PreventMatch() && tile.FlyAwayCount() == 0;
}

ColorIndex DefaultRainbowConvertStrategy::PickColor(PlayGameController& controller,
                                                    std::span<const ColorIndex> excludeColors) const {
    return controller.CalculateRandomColor(excludeColors);
}

}  // namespace board
