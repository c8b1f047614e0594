#pragma once

#include "board/model/grid/tile.h"

#include <optional>
#include <span>
#include <vector>

namespace board {

class PlayGameController;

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
    // For a rainbow without a colour of its own.
    virtual ColorIndex PickColor(PlayGameController& controller,
                                 std::span<const ColorIndex> excludeColors) const = 0;
};

// Converts plain pieces that can be matched.
class DefaultRainbowConvertStrategy : public IRainbowConvertStrategy {
public:
    bool HasConvertTargetEntity(const Tile& tile) const override;
    std::optional<std::vector<Tile*>> GetAffectedTilesForConvert(PlayGameController& controller,
                                                                 ColorIndex color) const override;
    ColorIndex PickColor(PlayGameController& controller,
                         std::span<const ColorIndex> excludeColors) const override;

protected:
    // Beside its colour.
    virtual bool CanConvert(const Tile& tile) const;
};

}  // namespace board
