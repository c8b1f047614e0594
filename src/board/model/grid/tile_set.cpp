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

// A move changes few groups: those that lost a tile are dissolved, and those that gained one are flooded anew
// from that tile.
void ColorGroups::FindAll(std::span<Tile* const> tiles) {
    colors.resize(tiles.size());
    for (size_t index = 0; index < tiles.size(); ++index) {
        const ColorIndex color = SameMatchTraverseUtility::GetGroupColor(*tiles[index]);
        if (!areCurrent) {
            Hold(tiles[index]->colorGroup, nullptr);
        } else if (color != colors[index]) {
            Dissolve(tiles[index]->colorGroup);
        }
        colors[index] = color;
    }
    for (size_t index = 0; index < tiles.size(); ++index) {
        if (!tiles[index]->colorGroup && colors[index] != ColorIndex::NONE) Flood(*tiles[index], Make());
    }
    areCurrent = true;
}

void ColorGroups::Dissolve(const Group* group) {
    if (!group) return;
    for (Tile* member : *group)
        Hold(member->colorGroup, nullptr);
}

void ColorGroups::Flood(Tile& tile, Group& group) {
    group.Append(tile);
    Hold(tile.colorGroup, &group);
    const ColorIndex color = colors[static_cast<size_t>(tile.Index())];
    for (Tile* adjacent : tile.AdjacentTiles()) {
        if (colors[static_cast<size_t>(adjacent->Index())] == color && adjacent->colorGroup != &group)
            Flood(*adjacent, group);
    }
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

void ColorGroups::Hold(Group*& place, Group* group) {
    if (place == group) return;
    if (group) ++group->holders;
    if (place && --place->holders == 0) free.push_back(place);
    place = group;
}

}  // namespace board
