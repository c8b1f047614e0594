#include "board/model/grid/tile_set.h"

#include "board/model/grid/tile.h"
#include "board/model/rules/same_match.h"

#include <algorithm>

namespace board {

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
    if (AreCurrent(tiles)) return;
    const auto width = static_cast<size_t>(boardWidth);
    for (size_t index = 0; index < tiles.size(); ++index) {
        Tile& tile = *tiles[index];
        const ColorIndex color = colors[index];
        Group* group = nullptr;
        if (color != ColorIndex::NONE) {
            if (tile.X() > 0 && colors[index - 1] == color) group = tiles[index - 1]->colorGroup;
            if (index >= width && colors[index - width] == color) {
                group = Join(group, tiles[index - width]->colorGroup);
            }
            if (!group) group = &Make();
            group->Append(tile);
        }
        Hold(tile.colorGroup, group);
    }
    areCurrent = true;
}

// Notes the colours, and whether they still are those of the groups.
bool ColorGroups::AreCurrent(std::span<Tile* const> tiles) {
    colors.resize(tiles.size());
    bool isSame = areCurrent;
    for (size_t index = 0; index < tiles.size(); ++index) {
        const ColorIndex color = SameMatchTraverseUtility::GetGroupColor(*tiles[index]);
        const bool hasGroup = tiles[index]->colorGroup != nullptr;
        isSame = isSame && colors[index] == color && hasGroup == (color != ColorIndex::NONE);
        colors[index] = color;
    }
    return isSame;
}

void ColorGroups::Find(Tile& tile) {
    Group& group = Make();
    SameMatchTraverseUtility::TraverseColorConnectedTilesRecursive(tile, group);
    if (group.empty()) {
        // Without a group of its own now, it must not keep an old one: a tap would clear that.
        free.push_back(&group);
        Forget(tile);
        return;
    }
    // The new one even when the tiles are the same: their order starts from this tile.
    const Group* const old = tile.colorGroup;
    areCurrent = areCurrent && old && old->size() == group.size() &&
                 std::ranges::all_of(group, [old](const Tile* member) { return member->colorGroup == old; });
    for (Tile* member : group)
        Hold(member->colorGroup, &group);
}

void ColorGroups::Forget(Tile& tile) {
    if (tile.colorGroup) areCurrent = false;
    Hold(tile.colorGroup, nullptr);
}

// Two groups that turn out to be one. Either may be none.
ColorGroups::Group* ColorGroups::Join(Group* a, Group* b) {
    if (!a || a == b) return b;
    Group* const larger = a->size() > b->size() ? a : b;
    Group* const smaller = larger == a ? b : a;
    for (Tile* tile : *smaller) {
        larger->Append(*tile);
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
