#pragma once

#include "board/model/grid/color_index.h"

#include <functional>
#include <optional>

namespace board {

class PlayGameController;
class Tile;

// What a beam does to a tile.
enum class RainbowEffect { Convert, Hit };

struct RainbowTarget {
    Tile* tile = nullptr;
    RainbowEffect effect = RainbowEffect::Hit;
};

// Finds the tiles for a rainbow's beams one at a time, on the board as it is at that moment. It passes over
// the playing tiles again and again until a pass finds nothing, so whoever takes a tile has to see to it that
// the tile is not chosen again.
class RainbowTileWalk {
public:
    // None for a tile that gets no beam.
    using Choice = std::function<std::optional<RainbowEffect>(const Tile&)>;

    RainbowTileWalk(PlayGameController& controller, Choice choose)
        : controller(&controller), choose(std::move(choose)) {}
    // Throws std::out_of_range unless it is a real colour.
    static void CheckSearchColor(ColorIndex searchColor);

    // None at the end.
    std::optional<RainbowTarget> Next();

private:
    PlayGameController* controller;
    Choice choose;
    size_t place = 0;
    bool hasFound = false;  // in this pass
};

}  // namespace board
