#pragma once

#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "tools/runner/runs/solver_result_logger.h"

namespace tools {

struct SolverSetting {
    std::string sheetName{};  // blank for no rows
    std::string levels{};     // "1-50,60,70-"
    bool randomMode = false;
    int randomModeCount = 0;  // so many of the levels, drawn by chance
    bool advanceAfterWinning = false;
    int playCount = 1;  // for each level
    float allowedMoveMultiplier = 1;
};

// The game's side of a run. Levels count from 1 here. After StartSolver it calls OnLevelFinished or
// OnLevelFailed of the runner, unless it is stopped.
class ISolverHandler {
public:
    virtual ~ISolverHandler() = default;

    virtual int GetLastLevelIndex() const = 0;
    virtual void StartLevel(int levelNumber) = 0;
    virtual void StartSolver() = 0;
    virtual void StopSolver() = 0;
    virtual std::string GetGoogleSheetId() const = 0;
};

// Takes the results in place of the sheet.
class IResultLogHandler {
public:
    virtual ~IResultLogHandler() = default;

    virtual void OnEndGame(const IBaseSheetData& result) = 0;
};

// Lets the solver play a list of levels, one play after another, with a row for each.
class SolverManager : public foundation::Singleton<SolverManager> {
public:
    void SetSolverHandler(std::shared_ptr<ISolverHandler> handler) { solverHandler = std::move(handler); }
    void SetResultLogHandler(std::shared_ptr<IResultLogHandler> handler) {
        resultLogHandler = std::move(handler);
    }

    // Throws, and starts nothing, when the list is wrong.
    void StartSolver(SolverSetting newSetting);
    void StopSolver();
    void OnLevelFinished(bool isCleared, const IBaseSheetData& result);
    // A play that gave no result ends the run.
    void OnLevelFailed(const std::string& reason);
    void GoNextLevel();

    bool IsActive() const;
    const SolverSetting& Setting() const { return setting; }
    // Why the last run ended early; empty when it did not, or was stopped by hand.
    const std::string& Failure() const { return failure; }
    int CurrentPlayCount() const { return playCount; }
    int CurrentLevelIndex() const;
    int TotalLevelCount() const { return static_cast<int>(levels.size()); }
    int GetLastLevelIndex() const { return solverHandler ? solverHandler->GetLastLevelIndex() : -1; }
    const SolverResultLogger::Grid& LogDataList() const { return logDataList; }

    std::shared_ptr<const IBaseSheetData> SheetHeader;
    int SendLogLevelCount = 1;  // from 2 on, the rows of so many levels are written together

private:
    void CreateLevels();
    void CreateLogger();
    void PlayNext();
    engine::Task<> PlayNextInAFrame();
    void Route(const IBaseSheetData& result);
    void SendBatch();

    std::shared_ptr<ISolverHandler> solverHandler;
    std::shared_ptr<IResultLogHandler> resultLogHandler;
    std::shared_ptr<SolverResultLogger> solverResultLogger;
    SolverSetting setting;
    std::vector<int> levels;
    int levelOrder = 0;
    int playCount = 0;
    int logRow = 2;
    SolverResultLogger::Grid logDataList;
    std::string failure;
    int startedRuns = 0;
    engine::TaskScope tasks{"SolverManager"};
};

}  // namespace tools
