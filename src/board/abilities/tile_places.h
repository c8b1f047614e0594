#pragma once

#include <span>
#include <vector>

namespace board {

class GameController;
class Tile;

// Tiles as an ability remembers them until it fires: by their places, so that its copy on a copy of the board
// acts there.
class TilePlaces {
public:
    TilePlaces() = default;
    // What lies outside the board is left out.
    explicit TilePlaces(std::span<Tile* const> tiles);

    bool IsEmpty() const { return indices.empty(); }
    bool Contains(const Tile& tile) const;
    std::vector<Tile*> On(const GameController& controller) const;

private:
    std::vector<int> indices;
};

}  // namespace board
