#pragma once

#include <optional>
#include <string>

namespace game {

class MaxLevelInfo;

// Finds the levels that ship with the game. They count from 0, so the next one to play has the index
// PlayerInfo::HighestClearedLevelIndex().
class LevelDataLoader {
public:
    // In the binary form, from that data set or the player's, else from MASTER. None when neither has it.
    static std::optional<std::string> LoadBinaryAsset(int index, const std::string& dataPrefix = "");
    // Read once in a run. None, and reported, while it cannot be.
    static const game::MaxLevelInfo* MaxLevelInfo();
    // The number of the last level. Who has cleared all that ship keeps the one that he knew.
    static int MaxLevel();
};

}  // namespace game
