#pragma once

#include "game/board/progress/game_end_result.h"

#include <string>
#include <utility>
#include <vector>

namespace tools {

// One row of a result sheet. All rows of a sheet have the same number of cells.
class IBaseSheetData {
public:
    using Cells = std::vector<std::string>;

    virtual ~IBaseSheetData() = default;

    virtual Cells GetValue() const = 0;
    virtual std::string EndResult() const { return ""; }

    int LevelIndex = 0;  // the level's number
    int InitialMoveCount = 0;
    int UsedMoveCount = 0;
};

// The titles above a SolverRow.
class Match3SolverHeader : public IBaseSheetData {
public:
    Cells GetValue() const override;
};
using SheetHeader = Match3SolverHeader;

// One play of the solver. Its try number is asked of the runner, so take its cells when the play has ended.
class SolverRow : public IBaseSheetData {
public:
    using Counts = std::vector<std::pair<std::string, int>>;

    Cells GetValue() const override;

    std::string RepoId;
    int ShuffleCount = 0;
    Counts LeftMissions;
    Counts LeftEntities;
    std::vector<std::pair<int, int>> MoveCoordinates;
    int CascadeCount = 0;
    int MaxCascadeCount = 0;
    int StarCount = 0;
    int DynamicDifficulty = 0;
};

class CustomSolverResult final : public SolverRow {
public:
    CustomSolverResult() { RepoId = "Ambervale"; }

    std::string EndResult() const override;

    game::GameEndReason CustomEndResult = game::GameEndReason::WIN;
};

// For a game that brings no records of its own.
namespace stock {

enum class Match3GameEndReason { WIN, MOVE, TIME_BOMB, CANCEL, SHUFFLE_FAILED, INVALID_SOLVER };

class Match3SolverResult final : public SolverRow {
public:
    std::string EndResult() const override;

    Match3GameEndReason CustomEndResult = Match3GameEndReason::WIN;
};

class SolverResult final : public IBaseSheetData {
public:
    Cells GetValue() const override;
    std::string EndResult() const override { return endResult; }

    std::string endResult;
    int RetryCount = 0;
};

}  // namespace stock
}  // namespace tools
