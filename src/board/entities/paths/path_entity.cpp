/*
 * Turns a drag over tiles into path records: a tile's input faces the tile before it, its output
 * the one after, and the open sides at both ends run straight on.
 */
#include "board/entities/paths/path_entity.h"

#include "board/model/grid/tile.h"

namespace board {
namespace {

// A drag may jump between tiles that share neither row nor column.
Direction OppositeIfAny(Direction direction) {
    return IsDirection(direction) ? Opposite(direction) : Direction::NONE;
}

}  // namespace

const char* Name(PathType type) {
    switch (type) {
        case PathType::BEGIN:
            return "BEGIN";
        case PathType::MIDDLE:
            return "MIDDLE";
        case PathType::END:
            return "END";
        case PathType::SINGLE:
            return "SINGLE";
        default:
            return "NONE";
    }
}

// The place has to be below tiles.size(). Three tiles dragged to the right become BEGIN, MIDDLE
// and END, each with input LEFT and output RIGHT.
void LayPath(IPath& path, std::span<Tile* const> tiles, size_t place) {
    const Tile& tile = *tiles[place];
    const bool isFirst = place == 0;
    const bool isLast = place + 1 == tiles.size();
    if (isFirst) {
        path.SetType(isLast ? PathType::SINGLE : PathType::BEGIN);
        // A lone tile has no neighbour to take a direction from, so it gets RIGHT, and LEFT as its
        // input.
        path.SetOutput(isLast ? Direction::RIGHT : tile.GetDirection(*tiles[1]));
        path.SetInput(OppositeIfAny(path.Output()));
        return;
    }
    path.SetType(isLast ? PathType::END : PathType::MIDDLE);
    path.SetInput(tile.GetDirection(*tiles[place - 1]));
    path.SetOutput(isLast ? OppositeIfAny(path.Input()) : tile.GetDirection(*tiles[place + 1]));
}

}  // namespace board
