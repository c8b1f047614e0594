#pragma once

#include "support/folders.h"

#include <string>
#include <vector>

namespace game {

// The levels in which every kind, type and creator option of the game occurs, alone and mixed.
inline const std::vector<std::string> kindLevels{
    "macarons", "waffles", "bubbles", "cakes",     "cookies", "gelato", "chocolate", "rabbits",
    "jellies",  "groups",  "turns",   "dispenser", "jam",     "clears", "creators",  "crowded"};

inline std::filesystem::path KindLevelFile(const std::string& name) {
    return SourceFolder() / "tests/game/board/levels" / (name + ".json");
}

}  // namespace game
