/*
 * Plain records for difficulties, scores and score variables, with defaults for the fields and no
 * behaviour of their own.
 */
#pragma once

#include "board/model/grid/entity_index.h"
#include "board/model/rules/mission.h"

#include <vector>

// The rows of the designers' score sheets.
namespace tools::score_sheets {

struct Difficulties {
    std::vector<int> difficulty;
};

struct EntityScores_Match3 {
    board::EntityIndex EntityIndex{};
    float DifficultyPoint = 0;
    int DestroyScore = 0, HitScore = 0, CreateScore = 0;
};

struct MissionScores_Match3 {
    board::MissionIndex MissionIndex{};
    board::EntityIndex EntityIndex1{}, EntityIndex2{};
    float DifficultyPoint = 0;
};

enum class ScoreVariableKey { BonusScore = 1, StarCriteria2 = 2, StarCriteria3 = 3 };

struct ScoreVariables_Match3 {
    // Starts as 0, which is none of the keys above, since they begin at 1.
    ScoreVariableKey Key{};
    float Value = 0;
};

}  // namespace tools::score_sheets
