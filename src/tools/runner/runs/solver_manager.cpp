/*
 * Plays a list of levels one play at a time and passes each result on. StartSolver turns the
 * setting into the list and a logger, then begins the first play; the handler answers through
 * OnLevelFinished or OnLevelFailed. A finished play schedules the next one a frame later, and when
 * the list is used up PlayNext ends in StopSolver. Whether a run is active is kept in the shared
 * AutomatedRun, and answers that come while it is off are dropped.
 */
#include "tools/runner/runs/solver_manager.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "engine/core/random.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/setup/automated_run.h"
#include "platform/device/native_interface.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace tools {
namespace {

using engine::Console;
using engine::ConsoleEntry;
using game::AutomatedRun;

// An end left open is filled in: with 80 levels, "70-" adds 70 to 80 and "-5" adds 1 to 5. A piece
// with neither a dash nor a number adds nothing.
void AppendLevels(std::vector<int>& levels, std::string_view piece, int lastLevel) {
    const auto numberOf = [](std::string_view text) { return engine::ParseNumber(engine::Trim(text)); };
    const std::vector<std::string_view> ends = engine::Split(piece, '-');
    const bool isRange = ends.size() > 1;
    if (!isRange && !numberOf(piece)) return;
    const int first = numberOf(ends[0]).value_or(1);
    const int last = isRange ? numberOf(ends[1]).value_or(lastLevel) : first;
    if (first < 1 || last > lastLevel)
        throw std::invalid_argument(fmt::format("\"{}\": the levels go from 1 to {}", piece, lastLevel));
    // The - 1 lets an empty range pass: with 69 levels, "70-" becomes 70 to 69 and the loop adds
    // nothing, while "5-3" throws.
    if (last < first - 1) throw std::invalid_argument(fmt::format("\"{}\" ends before it begins", piece));
    for (int level = first; level <= last; ++level)
        levels.push_back(level);
}

}  // namespace

bool SolverManager::IsActive() const {
    return AutomatedRun::Instance().isSolverActive;
}

// After the last level levelOrder equals the count, so it is held to the last entry.
int SolverManager::CurrentLevelIndex() const {
    return levels.empty() ? 0 : levels[std::min(levelOrder, TotalLevelCount() - 1)];
}

void SolverManager::StartSolver(SolverSetting newSetting) {
    if (!solverHandler)
        return platform::NativeInterface::ShowAlert("Error", "Require ISolverHandler", "OK", {});
    setting = std::move(newSetting);
    // Comes before the active flag is set, because it throws for a wrong list.
    CreateLevels();
    failure.clear();
    ++startedRuns;
    AutomatedRun::Instance().isSolverActive = true;
    AutomatedRun::Instance().allowedMoveMultiplier = setting.allowedMoveMultiplier;
    CreateLogger();
    PlayNext();
}

void SolverManager::StopSolver() {
    // The flag goes off first, so a result the handler reports while it is being stopped is
    // ignored. Rows still waiting for a full batch are sent now.
    AutomatedRun::Instance().isSolverActive = false;
    SendBatch();
    if (solverHandler) solverHandler->StopSolver();
}

void SolverManager::CreateLevels() {
    levelOrder = playCount = 0;
    // Row 1 belongs to the header.
    logRow = 2;
    levels.clear();
    logDataList.clear();
    for (const std::string_view piece : engine::Split(setting.levels, ','))
        AppendLevels(levels, piece, GetLastLevelIndex());
    if (levels.empty()) throw std::invalid_argument(fmt::format("\"{}\" names no level", setting.levels));
    if (!setting.randomMode) return;
    std::ranges::shuffle(levels, engine::Random::Shared());
    // Cutting the shuffled list leaves a random choice. A count of 10 with 3 levels keeps all 3; 0
    // or less keeps none, and PlayNext then stops at once.
    levels.resize(std::clamp(setting.randomModeCount, 0, TotalLevelCount()));
}

void SolverManager::CreateLogger() {
    solverResultLogger.reset();
    if (engine::Trim(setting.sheetName).empty())
        return Console::Write(ConsoleEntry::Log, "시트 이름을 적지 않으면 로그를 보내지 않습니다.");
    solverResultLogger = std::make_shared<SolverResultLogger>(solverHandler->GetGoogleSheetId());
    tasks.Run(solverResultLogger->Create(setting.sheetName, SheetHeader.get()));
}

void SolverManager::PlayNext() {
    if (levelOrder >= TotalLevelCount()) return StopSolver();
    solverHandler->StartLevel(levels[levelOrder]);
    // StartLevel may itself have ended the run.
    if (IsActive()) solverHandler->StartSolver();
}

engine::Task<> SolverManager::PlayNextInAFrame() {
    // If the run is stopped and another started within the frame, IsActive is true again but the
    // number differs, so the old task does not begin a second play beside the new one.
    const int run = startedRuns;
    co_await engine::NextFrame();
    if (IsActive() && run == startedRuns) PlayNext();
}

void SolverManager::OnLevelFinished(bool isCleared, const IBaseSheetData& result) {
    if (!IsActive()) return;
    Console::Write(ConsoleEntry::Log,
                   fmt::format("<color=lime>OnLevelFinished: {}</color>", isCleared ? "True" : "False"));
    ++playCount;
    Route(result);
    // With a playCount of 3 a level is played three times, or only until its first win if
    // advanceAfterWinning is set.
    if ((setting.advanceAfterWinning && isCleared) || playCount >= setting.playCount) GoNextLevel();
    tasks.Run(PlayNextInAFrame());
}

void SolverManager::OnLevelFailed(const std::string& reason) {
    if (!IsActive()) return;
    // Set before StopSolver, since the handler may read Failure() while it is being stopped.
    failure = fmt::format("level {}: {}", CurrentLevelIndex(), reason);
    foundation::Debugger::Error("The solver's run ends at " + failure);
    StopSolver();
}

void SolverManager::GoNextLevel() {
    playCount = 0;
    ++levelOrder;
}

void SolverManager::Route(const IBaseSheetData& result) {
    if (resultLogHandler) return resultLogHandler->OnEndGame(result);
    if (!solverResultLogger) return;
    if (SendLogLevelCount < 2) return tasks.Run(solverResultLogger->SetRow(logRow++, 1, result.GetValue()));
    logDataList.push_back(result.GetValue());
    // The batch is counted in rows: 5 levels of 2 plays are sent at 10 rows.
    if (std::ssize(logDataList) >= static_cast<long>(SendLogLevelCount) * setting.playCount) SendBatch();
}

void SolverManager::SendBatch() {
    if (logDataList.empty()) return;
    // Claims the rows before the write runs: 10 results from row 2 on leave logRow at 12.
    const int row = std::exchange(logRow, logRow + static_cast<int>(logDataList.size()));
    tasks.Run(solverResultLogger->SetRange(row, 1, std::exchange(logDataList, {})));
}

}  // namespace tools
