#pragma once

namespace board {

class Tile;

// A rectangle of tile coordinates, all bounds included.
struct BoardArea {
    int minX = 0;
    int maxX = 0;
    int minY = 0;
    int maxY = 0;

    constexpr bool IsInside(int tileX, int tileY) const {
        return minX <= tileX && tileX <= maxX && minY <= tileY && tileY <= maxY;
    }
    bool IsInside(const Tile& tile) const;
    constexpr bool operator==(const BoardArea&) const = default;
};

}  // namespace board
