#pragma once

#include "board/model/grid/color_index.h"

#include <algorithm>
#include <memory>
#include <span>
#include <vector>

namespace board {

class Tile;

// Tiles of one board, each once, in the order in which they were added. Most sets hold a handful, which is
// searched faster than anything cleverer could be kept.
class TileSet {
public:
    // False when it was in the set.
    bool Add(Tile& tile) {
        if (Contains(tile)) return false;
        Append(tile);
        return true;
    }
    // For a tile that is known to be new.
    void Append(Tile& tile) { tiles.push_back(&tile); }
    bool Contains(const Tile& tile) const {
        return std::find(tiles.begin(), tiles.end(), &tile) != tiles.end();
    }
    void Clear() { tiles.clear(); }

    auto begin() const { return tiles.begin(); }
    auto end() const { return tiles.end(); }
    size_t size() const { return tiles.size(); }
    bool empty() const { return tiles.empty(); }
    Tile* operator[](size_t place) const { return tiles[place]; }
    operator std::span<Tile* const>() const { return tiles; }

private:
    std::vector<Tile*> tiles;
};

// The colour groups of a board, which change with every tap: their storage is used again and again. A group
// goes back when the last of its tiles has let go.
class ColorGroups {
public:
    struct Group : TileSet {
        int holders = 0;
    };

    // Finds the group of one tile anew, or those of the whole board. The latter takes all its tiles, in board
    // order.
    void Find(Tile& tile);
    void FindAll(std::span<Tile* const> tiles);
    void Forget(Tile& tile);

private:
    // Empty, and held by nobody yet.
    Group& Make();
    void Hold(Group*& place, Group* group);
    void Dissolve(const Group* group);
    void Flood(Tile& tile, Group& group);

    std::vector<std::unique_ptr<Group>> groups;
    std::vector<Group*> free;
    std::vector<ColorIndex> colors;  // by which FindAll joined the tiles
    bool areCurrent = false;         // nothing has changed a group since
};

}  // namespace board
