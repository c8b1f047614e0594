#pragma once

#include "tools/runner/runs/environment_argument_helper.h"
#include "tools/runner/runs/solver_manager.h"
#include "tools/runner/runs/solver_web_request.h"

#include <chrono>
#include <deque>
#include <filesystem>

namespace tools {

// An unattended run of the solver: RunGroup=night Levels=1-3 PlayCount=2 MoveMultiplier=1. In the folder of
// the group's name it keeps a log and a row for each play; it sends each result to the endpoint too, and
// quits when the last has arrived.
class TamblinSolverEnvironmentArgumentHandler final
    : public IEnvironmentArgumentHandler,
      public IResultLogHandler,
      public std::enable_shared_from_this<TamblinSolverEnvironmentArgumentHandler> {
public:
    TamblinSolverEnvironmentArgumentHandler(std::shared_ptr<const IBaseSheetData> sheetHeader,
                                            std::shared_ptr<ISolverHandler> solverHandler, float timeScale);

    static bool IsAskedFor(const EnvironmentArguments& arguments);
    // The run's folder. None for a group that is more, or less, than the name of one.
    static std::optional<std::filesystem::path> FolderOf(const EnvironmentArguments& arguments);

    std::string ExtraParameter() const { return Parameter("ExtraParameter", ""); }
    // What went wrong after the start; empty when all was played and has arrived.
    const std::string& Failure() const { return failure; }

    bool IsValidArgument(const EnvironmentArguments& arguments) const override {
        return IsAskedFor(arguments);
    }
    // Throws for an argument that is wrong.
    void Activate(const EnvironmentArguments& arguments) override;
    void OnEndGame(const IBaseSheetData& result) override;
    void OnStopSolver();

private:
    using Stopwatch = std::chrono::steady_clock;

    void InitializeAutoStartSolver();
    void StartSolver();
    std::string Parameter(std::string_view name, std::string absent) const;
    std::string RunGroup() const { return Parameter("RunGroup", "RunGroup"); }
    template <typename Number>
    Number NumberOf(std::string_view name, Number absent) const;
    void Log(const std::string& line);
    void KeepRow(const IBaseSheetData& row);
    void Append(const std::filesystem::path& file, const std::string& text);
    // Sends the time since `start`, logs it behind the label and begins anew.
    void Report(ISolverWebRequestParameter parameter, std::string_view label, Stopwatch::time_point& start);
    engine::Task<> SendInOrder();

    std::shared_ptr<const IBaseSheetData> sheetHeader;
    std::shared_ptr<ISolverHandler> solverHandler;
    float timeScale;
    EnvironmentArguments parameters;
    Stopwatch::time_point playTime, executionTime;
    std::filesystem::path tempFileName, rowsFile;
    std::deque<ISolverWebRequestParameter> unsent;
    bool hasStopped = false;
    std::string failure;
    engine::TaskScope sending{"TamblinSolver"};
};

// The game's handler, and the end of the run behind it.
class TamblinSolverHandler final : public ISolverHandler {
public:
    TamblinSolverHandler(std::shared_ptr<ISolverHandler> internalHandler,
                         std::shared_ptr<TamblinSolverEnvironmentArgumentHandler> argumentHandler)
        : internalHandler(std::move(internalHandler)), argumentHandler(std::move(argumentHandler)) {}

    int GetLastLevelIndex() const override { return internalHandler->GetLastLevelIndex(); }
    void StartLevel(int levelNumber) override { internalHandler->StartLevel(levelNumber); }
    void StartSolver() override { internalHandler->StartSolver(); }
    void StopSolver() override;
    std::string GetGoogleSheetId() const override { return internalHandler->GetGoogleSheetId(); }

private:
    std::shared_ptr<ISolverHandler> internalHandler;
    std::shared_ptr<TamblinSolverEnvironmentArgumentHandler> argumentHandler;
};

}  // namespace tools
