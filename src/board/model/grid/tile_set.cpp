#include "board/model/grid/tile_set.h"

#include "board/model/grid/tile.h"

namespace board {

bool TileSet::Add(Tile& tile) {
    const size_t word = static_cast<size_t>(tile.Index()) / 64;
    const uint64_t bit = uint64_t{1} << (tile.Index() % 64);
    if (word >= marks.size()) marks.resize(word + 1);
    if (marks[word] & bit) return false;
    marks[word] |= bit;
    tiles.push_back(&tile);
    return true;
}

bool TileSet::Contains(const Tile& tile) const {
    const size_t word = static_cast<size_t>(tile.Index()) / 64;
    return word < marks.size() && (marks[word] >> (tile.Index() % 64) & 1) != 0;
}

void TileSet::Clear() {
    tiles.clear();
    std::fill(marks.begin(), marks.end(), 0);
}

ColorGroups::Group& ColorGroups::Make() {
    if (free.empty()) {
        groups.push_back(std::make_unique<Group>());
        free.push_back(groups.back().get());
    }
    Group& group = *free.back();
    free.pop_back();
    group.Clear();
    return group;
}

void ColorGroups::Hold(Group*& place, Group* group) {
    if (place == group) return;
    if (group) ++group->holders;
    if (place && --place->holders == 0) free.push_back(place);
    place = group;
}

}  // namespace board
