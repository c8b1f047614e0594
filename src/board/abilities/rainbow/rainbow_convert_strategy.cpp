/*
 * Decides for a rainbow which tiles are converted, which are only hit, and which colour is taken
 * when it has none of its own. The two list methods scan the board once for a given colour, while
 * EnumerateAffectedTiles returns a walk that judges each tile at the moment it is reached.
 * HasConvertTargetEntity is the dividing line in all of them, so an override of it shifts tiles
 * between converting and hitting.
 */
#include "board/abilities/rainbow/rainbow_convert_strategy.h"

#include "board/abilities/rainbow/rainbow_rules.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"

#include <algorithm>

namespace board {

bool DefaultRainbowConvertStrategy::HasConvertTargetEntity(const Tile& tile) const {
    return RainbowRules::HasPlainPiece(tile);
}

std::optional<std::vector<Tile*>> DefaultRainbowConvertStrategy::GetAffectedTilesForConvert(
    PlayGameController& controller, ColorIndex color) const {
    return RainbowRules::FindTilesOfColor(controller, color,
                                          [this](const Tile& tile) { return CanConvert(tile); });
}

std::optional<std::vector<Tile*>> DefaultRainbowConvertStrategy::GetAffectedTilesForHit(
    PlayGameController& controller, ColorIndex color) const {
    // Shares the shield and flight conditions of CanConvert but turns the piece test round, so
    // with the CanConvert below no tile is in both lists.
    return RainbowRules::FindTilesOfColor(controller, color, [this](const Tile& tile) {
        return !HasConvertTargetEntity(tile) && !tile.PreventMatch() && tile.FlyAwayCount() == 0;
    });
}

bool DefaultRainbowConvertStrategy::CanConvert(const Tile& tile) const {
    return HasConvertTargetEntity(tile) && !tile.PreventMatch() && tile.FlyAwayCount() == 0;
}

ColorIndex DefaultRainbowConvertStrategy::PickColor(PlayGameController& controller,
                                                    std::span<const ColorIndex> excludeColors) const {
    return controller.CalculateRandomColor(excludeColors);
}

bool DefaultRainbowConvertStrategy::CanAffectTile(const Tile& tile, ColorIndex) const {
    return RainbowRules::CanTakeBeam(tile);
}

RainbowTileWalk DefaultRainbowConvertStrategy::EnumerateAffectedTiles(PlayGameController& controller,
                                                                      const Entity* convertPiece,
                                                                      ColorIndex searchColor) const {
    RainbowTileWalk::CheckSearchColor(searchColor);
    // The kind is copied out now, so the walk never touches convertPiece again and that piece may
    // go while beams are still being sent. The walk does keep a pointer to this strategy, which
    // has to outlive it.
    const EntityIndex ownKind = convertPiece ? convertPiece->Index() : EntityIndex::NONE;
    return {controller, [this, ownKind, searchColor](const Tile& tile) -> std::optional<RainbowEffect> {
                // This must stay first: CanTakeBeam requires a piece, and the kind test further
                // down uses tile.Piece() without checking it. An override of CanAffectTile has to
                // keep that guarantee.
                if (!CanAffectTile(tile, searchColor)) return std::nullopt;
                const ColorIndex color = PlayTileExtension::GetColor(&tile);
                // For a bomb searching red, a plain red piece is converted, a plain blue one is
                // passed over, and another bomb is hit if it is red or colourless.
                if (HasConvertTargetEntity(tile)) {
                    if (color == searchColor) return RainbowEffect::Convert;
                } else if (color == searchColor || color == ColorIndex::NO_COLOR) {
                    if (tile.Piece()->Index() == ownKind) return RainbowEffect::Hit;
                }
                return std::nullopt;
            }};
}

ColorIndex PickMostColorRainbowConvertStrategy::PickColor(PlayGameController& controller,
                                                          std::span<const ColorIndex> excludeColors) const {
    // Holds one entry per tile, not per colour, so the repeats are the tally.
    std::vector<ColorIndex> colors;
    for (const Tile* tile : controller.PlayingTiles()) {
        const ColorIndex color = PlayTileExtension::GetColor(tile);
        if (color != ColorIndex::NONE && color != ColorIndex::NO_COLOR && HasConvertTargetEntity(*tile) &&
            !tile->PreventMatch() && std::ranges::count(excludeColors, color) == 0) {
            colors.push_back(color);
        }
    }
    if (colors.empty()) return DefaultRainbowConvertStrategy::PickColor(controller, excludeColors);
    // For red, blue, blue, red both colours count 2, and max_element keeps the first of equals, so
    // red wins.
    return *std::ranges::max_element(colors, {},
                                     [&](ColorIndex color) { return std::ranges::count(colors, color); });
}

}  // namespace board
