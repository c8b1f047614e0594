#pragma once

#include <memory>
#include <optional>
#include <string>

namespace game {

class CustomPlayGameController;
class MaxLevelInfo;
struct PlayPageParam;

// Finds the levels that ship with the game. They count from 0, so the next one to play has the index
// PlayerInfo::HighestClearedLevelIndex().
class LevelDataLoader {
public:
    // In the binary form, from that data set or the player's, else from MASTER. None when neither has it.
    static std::optional<std::string> LoadBinaryAsset(int index, const std::string& dataPrefix = "");
    // The same, from the pages that start levels. From any other it is reported, and gives none.
    static std::optional<std::string> LoadLevel(int index, const std::string& dataPrefix = "");
    // None, and reported, without such a level.
    static std::optional<PlayPageParam> LoadLevelAndGetPlayPageParam(int index);
    // A play without a view, as hard as the player would get it. None without the level, or for a damaged
    // one, which is reported.
    static std::unique_ptr<CustomPlayGameController> GetLevelData(int levelIndex,
                                                                  const std::string& dataPrefix = "");
    // Read once in a run. None, and reported, while it cannot be.
    static const game::MaxLevelInfo* MaxLevelInfo();
    // The number of the last level. Who has cleared all that ship keeps the one that he knew.
    static int MaxLevel();
};

}  // namespace game
