#pragma once

#include "board/level/model/clonable_parameter.h"
#include "board/model/grid/color_index.h"
#include "board/model/grid/direction.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What level files store for the level-wide settings and for missions with more than a goal.

namespace board {

class Entity;
class Mission;

enum class NormalPieceColorPriority : int32_t { NONE = 0, LOW = 1, HIGH = 2 };

class NormalPieceGlobalSettingParameter : public ClonableParameter<NormalPieceGlobalSettingParameter> {
public:
    std::optional<std::vector<NormalPieceColorPriority>> colorPriorities;  // by colour
};

class SpawnConditionParameter : public ClonableParameter<SpawnConditionParameter> {
public:
    int minCount = 0;
    int maxCount = 0;
    int generateInterval = 0;
    int spawnCountPerTurn = 0;
    const Entity* creatorEntity = nullptr;
    float maxRate = 1;
    float spawnProbability = 1;
};

class ScoreParameter : public ClonableParameter<ScoreParameter> {
public:
    std::vector<int> scores;  // for one star, two stars and so on
    bool isAuto = false;      // calculated from the missions and moves
};

class DifficultyParameter : public ClonableParameter<DifficultyParameter> {
public:
    bool hard = false;
    bool veryHard = false;
    float expectedFailCount = 0;
    bool isTutorial = false;
};

class CascadingOptionParameter : public ClonableParameter<CascadingOptionParameter> {
public:
    struct CascadingOption {
        int startMove = 0;
        int endMove = 0;
        int rate = 0;
    };
    std::vector<CascadingOption> options;
};

class TimeBombGlobalSettingParameter : public ClonableParameter<TimeBombGlobalSettingParameter> {
public:
    int creationTimeCount = 0;
};

class ReverseGravityGlobalSettingParameter : public ClonableParameter<ReverseGravityGlobalSettingParameter> {
public:
    int fillLength = 1;
};

class BossGlobalSettingParameter : public ClonableParameter<BossGlobalSettingParameter> {
public:
    int health = 0;
    bool spawnEvenIfNotInMission = false;
    Direction spawnDirection = Direction::DOWN;
    int abilityInterval = 0;
    int abilityTargetTileCount = 0;
    int attackEntityIndex = 0;  // a place in the initializer's boss attack entities
    int maxAttackEntityOnScreen = 0;
    int moveTiles = 0;
    int moveInterval = 0;
    int directionChangeProbability = 0;  // percent
};

// Names the booster that a setting describes.
enum class BoosterGlobalSettingIndex : int32_t {};

class BoosterGlobalSettingParameter : public ClonableParameter<BoosterGlobalSettingParameter> {
public:
    BoosterGlobalSettingIndex index{};
    bool useCustomSetting = false;
    Mission* boosterMission = nullptr;
    std::vector<const Entity*> createBoosters;
};

// A special piece to merge with the mission's own, so many times.
class EntityAndGoalParameter : public ClonableParameter<EntityAndGoalParameter, GoalParameter> {
public:
    const Entity* entity = nullptr;
};

class ColorAndGoalParameter : public ClonableParameter<ColorAndGoalParameter, GoalParameter> {
public:
    std::string ToString() const;

    ColorIndex color;
};

}  // namespace board
