#pragma once

#include "board/abilities/rainbow/rainbow_tile_walk.h"
#include "board/model/grid/tile.h"

#include <optional>
#include <span>
#include <vector>

namespace board {

// What a rainbow turns into special pieces when it merges with one. Belongs to the initializer and keeps no
// state of a play.
class IRainbowConvertStrategy {
public:
    virtual ~IRainbowConvertStrategy() = default;

    // The tile's piece may be converted.
    virtual bool HasConvertTargetEntity(const Tile& tile) const = 0;
    // The playing tiles whose pieces are converted for that colour, in their order. None when it is no real
    // colour.
    virtual std::optional<std::vector<Tile*>> GetAffectedTilesForConvert(PlayGameController& controller,
                                                                         ColorIndex color) const = 0;
    // The same for the other pieces of that colour, which are only hit.
    virtual std::optional<std::vector<Tile*>> GetAffectedTilesForHit(PlayGameController& controller,
                                                                     ColorIndex color) const = 0;
    // For a rainbow without a colour of its own.
    virtual ColorIndex PickColor(PlayGameController& controller,
                                 std::span<const ColorIndex> excludeColors) const = 0;
    // For a rainbow that sends beam after beam. Pieces of the converting piece's own kind are hit. Throws
    // std::out_of_range for a colour that it cannot search for.
    virtual RainbowTileWalk EnumerateAffectedTiles(PlayGameController& controller, const Entity* convertPiece,
                                                   ColorIndex searchColor) const = 0;
};

// Converts plain pieces that can be matched.
class DefaultRainbowConvertStrategy : public IRainbowConvertStrategy {
public:
    bool HasConvertTargetEntity(const Tile& tile) const override;
    std::optional<std::vector<Tile*>> GetAffectedTilesForConvert(PlayGameController& controller,
                                                                 ColorIndex color) const override;
    std::optional<std::vector<Tile*>> GetAffectedTilesForHit(PlayGameController& controller,
                                                             ColorIndex color) const override;
    ColorIndex PickColor(PlayGameController& controller,
                         std::span<const ColorIndex> excludeColors) const override;
    RainbowTileWalk EnumerateAffectedTiles(PlayGameController& controller, const Entity* convertPiece,
                                           ColorIndex searchColor) const override;

protected:
    // Beside its colour.
    virtual bool CanConvert(const Tile& tile) const;
    // The tile may get a beam of a walk at all.
    virtual bool CanAffectTile(const Tile& tile, ColorIndex searchColor) const;
};

// Takes the colour of which the most can be converted; among equals the one that comes first on the board.
class PickMostColorRainbowConvertStrategy : public DefaultRainbowConvertStrategy {
public:
    ColorIndex PickColor(PlayGameController& controller,
                         std::span<const ColorIndex> excludeColors) const override;
};

}  // namespace board
