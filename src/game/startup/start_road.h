#pragma once

#include <string_view>

namespace game {

// How a run gets from its launch to the main scene.
enum class StartRoad {
    Player,      // the splash, with consent, notices and the first sync
    StandAlone,  // the splash without those, for tools and automated runs
    Direct,      // not even the splash: the director alone
};
constexpr std::string_view EnumNames(StartRoad) {
    return "Player, StandAlone, Direct";
}

StartRoad CurrentStartRoad();
// Before the first frame.
void SetStartRoad(StartRoad road);

}  // namespace game
