#pragma once

#include "game/meta/tutorials/level/tutorial.h"

// Tables for a game that is played by swaps, from which TutorialConverter can make stored ones. This game
// reads only assets/tables/TutorialDataMaster.json.

namespace game {

struct TutorialDataMaster {
    static const std::vector<Tutorial>& TutorialsData();
};

// Without the carpet's tutorial.
struct TutorialDataB {
    static const std::vector<Tutorial>& TutorialsData();
};

}  // namespace game
