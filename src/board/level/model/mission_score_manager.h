#pragma once

#include "board/model/grid/entity_index.h"
#include "board/model/rules/mission.h"

#include <vector>

namespace board {

// How hard the missions of a level are.
class MissionScoreManager {
public:
    struct Row {
        MissionIndex missionIndex = MissionIndex::NONE;
        EntityIndex entityIndex1 = EntityIndex::NONE;
        EntityIndex entityIndex2 = EntityIndex::NONE;  // for merges of two special pieces
        float difficultyPoint = 0;
    };

    // From the table that ships with the game, once.
    void Load();
    bool IsLoaded() const { return !rows.empty(); }
    void AddRow(Row row) { rows.push_back(row); }

    // For each move that the level grants. The lowest float without a table.
    float GetMissionScore(const GameController& controller) const;

private:
    std::vector<Row> rows;
};

}  // namespace board
