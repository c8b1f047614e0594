#pragma once

#include "board/model/grid/entity_index.h"

#include <map>
#include <string>
#include <vector>

namespace board {

class Entity;
class GameController;

// What a check found in a level. Errors keep the level from being saved and built; warnings are for the
// designer.
struct LevelVerifyResult {
    void AddWarning(std::string message) { warningMessages.push_back(std::move(message)); }
    void AddError(std::string message) { errorMessages.push_back(std::move(message)); }

    std::vector<std::string> warningMessages;
    std::vector<std::string> errorMessages;
};

// For a tool that checks many levels.
struct AllLevelVerifyResult {
    int errorCount = 0;
    int warningCount = 0;
    // The messages, under the tool's own name and number for each level.
    std::map<std::string, std::map<int, std::vector<std::string>>> outputData;
};

// One check of a loaded level. It changes nothing; a game lists its checks in its initializer.
class ILevelVerify {
public:
    virtual ~ILevelVerify() = default;
    virtual LevelVerifyResult CheckLevel(const GameController& controller) const = 0;
};

namespace LevelVerifyUtility {

// All checks of the level's game, in their order.
LevelVerifyResult CheckLevel(const GameController& controller);

bool HasEntity(const GameController& controller, EntityIndex index);
// The level can make more of that entity during play.
bool IsSpawnable(const GameController& controller, const Entity& entity);

}  // namespace LevelVerifyUtility

}  // namespace board
