#include "board/level/verify/finished_level.h"

#include "board/model/controller/game_controller.h"
#include "board/model/rules/mission.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {
namespace {

// The tiles of a way on which pieces fall round and round; none when every way ends.
std::vector<const Tile*> FindDropRing(const GameController& level) {
    // Tiles from which every way ends are struck off, until only those that lead into a ring are left.
    std::vector<bool> ends(level.Tiles().size());
    const auto goesOn = [&](const Tile* tile) { return !ends[static_cast<size_t>(tile->Index())]; };
    for (bool isShrinking = true; std::exchange(isShrinking, false);) {
        for (const Tile* tile : level.Tiles()) {
            if (!goesOn(tile) || std::ranges::any_of(tile->DropDirectionTiles(), goesOn)) continue;
            ends[static_cast<size_t>(tile->Index())] = isShrinking = true;
        }
    }
    const auto first = std::ranges::find_if(level.Tiles(), goesOn);
    if (first == level.Tiles().end()) return {};
    std::vector<const Tile*> way;
    const Tile* tile = *first;
    for (; !std::ranges::count(way, tile); tile = *std::ranges::find_if(tile->DropDirectionTiles(), goesOn))
        way.push_back(tile);
    way.erase(way.begin(), std::ranges::find(way, tile));
    return way;
}

}  // namespace

LevelVerifyResult CheckFinishedLevel(const GameController& level) {
    LevelVerifyResult result = LevelVerifyUtility::CheckLevel(level);
    const auto isToDo = [&](const Mission* mission) { return mission && mission->GetRemainCount(level) > 0; };
    if (std::ranges::none_of(level.Missions(), isToDo)) result.AddError("won before the first move");

    std::string ring;
    for (const Tile* tile : FindDropRing(level))
        ring += fmt::format(" ({},{})", tile->X(), tile->Y());
    if (!ring.empty()) result.AddError("pieces fall in a ring:" + ring);
    return result;
}

}  // namespace board
