#pragma once

#include "support/folders.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

inline std::filesystem::path KindLevelFile(const std::string& name) {
    return SourceFolder() / "tests/game/board/levels" / (name + ".json");
}

// The levels in which every kind, type and creator option of the game occurs, alone and mixed.
inline std::vector<std::string> KindLevels() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(KindLevelFile("").parent_path()))
        names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

}  // namespace game
