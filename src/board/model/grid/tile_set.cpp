#include "board/model/grid/tile_set.h"

#include "board/model/grid/tile.h"
#include "board/model/rules/same_match.h"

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

void ColorGroups::FindAll(std::span<Tile* const> tiles, int boardWidth) {
    colors.resize(tiles.size());
    const auto width = static_cast<size_t>(boardWidth);
    for (size_t index = 0; index < tiles.size(); ++index) {
        Tile& tile = *tiles[index];
        const ColorIndex color = SameMatchTraverseUtility::GetGroupColor(tile);
        colors[index] = color;
        Group* group = nullptr;
        if (color != ColorIndex::NONE) {
            if (tile.X() > 0 && colors[index - 1] == color) group = tiles[index - 1]->colorGroup;
            if (index >= width && colors[index - width] == color) {
                group = Join(group, tiles[index - width]->colorGroup);
            }
            if (!group) group = &Make();
            group->Add(tile);
        }
        Hold(tile.colorGroup, group);
    }
}

// Two groups that turn out to be one. Either may be none.
ColorGroups::Group* ColorGroups::Join(Group* a, Group* b) {
    if (!a || a == b) return b;
    Group* const larger = a->size() > b->size() ? a : b;
    Group* const smaller = larger == a ? b : a;
    for (Tile* tile : *smaller) {
        larger->Add(*tile);
        Hold(tile->colorGroup, larger);
    }
    return larger;
}

void ColorGroups::Hold(Group*& place, Group* group) {
    if (place == group) return;
    if (group) ++group->holders;
    if (place && --place->holders == 0) free.push_back(place);
    place = group;
}

}  // namespace board
