#pragma once

#include <optional>
#include <string>

namespace game {

// Finds the levels that ship with the game. They count from 0, so the next one to play has the index
// PlayerInfo::HighestClearedLevelIndex().
class LevelDataLoader {
public:
    // In the binary form. None when there is no such level.
    static std::optional<std::string> LoadBinaryAsset(int index);
    // How many there are.
    static int MaxLevel();
};

}  // namespace game
