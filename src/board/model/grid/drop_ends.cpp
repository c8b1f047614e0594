/*
 * Walks the fall paths depth-first from each tile whose CanDropped holds and gathers the distinct
 * tiles where they end. One DropEnds object serves the whole call, so a stretch shared by several
 * paths is walked once and its result reused.
 */
#include "board/model/grid/drop_ends.h"

#include "board/model/grid/tile.h"

#include <algorithm>

namespace board {
namespace {

// The last tile on each tile's fall path that is more than a hole to pass through; -1 for none.
class DropEnds {
public:
    explicit DropEnds(size_t tileCount) : ends(tileCount, -1), visited(tileCount) {}

    int FindDropEndTileRecursive(const Tile& tile) {
        const auto index = static_cast<size_t>(tile.Index());
        if (visited[index]) return ends[index];
        // Set before the descent: a path that loops back to a tile still being walked reads -1
        // there, and the recursion ends.
        visited[index] = true;
        const std::span<Tile* const> next = tile.DropDirectionTiles();
        const auto leadsBack = [&](const Tile* other) {
            const std::span<Tile* const> back = other->DropDirectionTiles();
            return std::find(back.begin(), back.end(), &tile) != back.end();
        };
        // If a next tile drops back into this one, no direction is followed and this tile is
        // judged by itself.
        if (std::none_of(next.begin(), next.end(), leadsBack)) {
            for (const Tile* other : next) {
                const int end = FindDropEndTileRecursive(*other);
                if (end != -1) return ends[index] = end;
            }
        }
        // A hole leaves the choice to the tile before it: if visible tile 7 drops into hole 3 and
        // nothing follows, 3 gives -1 and 7 becomes the end.
        const bool isHole = !tile.Visible() && tile.CanPassThroughPiece() && !tile.HasCreator();
        return isHole ? -1 : ends[index] = tile.Index();
    }

private:
    std::vector<int> ends;
    std::vector<bool> visited;
};

}  // namespace

std::vector<int> FindDropEndTiles(std::span<Tile* const> tiles) {
    DropEnds ends(tiles.size());
    std::vector<int> found;
    for (const Tile* tile : tiles) {
        const int end = tile->CanDropped() ? ends.FindDropEndTileRecursive(*tile) : -1;
        if (end != -1 && std::ranges::find(found, end) == found.end()) found.push_back(end);
    }
    return found;
}

}  // namespace board
