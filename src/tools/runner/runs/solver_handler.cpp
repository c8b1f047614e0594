/*
 * Runs the solver on one level and reports to SolverManager, either on the game's own page or
 * unseen on a board of its own. StartLevel keeps the level, StartSolver launches Play as a task,
 * and Play picks the way by the WithView setting. Both ways end in RowOf, which turns the solver's
 * result into a sheet row. Errors on the way are thrown and become a failed level in Play, while a
 * cancelled run reports nothing.
 */
#include "tools/runner/runs/solver_handler.h"

#include "board/model/grid/tile.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/colored_debug.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_download_helper.h"
#include "game/play/level_data_loader.h"
#include "game/play/play_page.h"
#include "game/play/popups/entry/ready_popup.h"
#include "game/ui/pages/page_utility.h"
#include "tools/panel/tinkerdeck_manager.h"
#include "tools/play/solve.h"
#include "tools/runner/runs/solver_config_helper.h"
#include "tools/solver/solver.h"
#include "tools/solver/solver_utility.h"
#include "ui/popup/popup_manager.h"

#include <chrono>
#include <stdexcept>

#include <fmt/format.h>

namespace tools {
namespace {

using engine::CancellationToken;
using engine::FrameLoop;
using engine::Task;
using engine::WaitUntil;
using foundation::ColoredDebug;
using game::PlayPage;

bool AreScreensAtRest() {
    return !game::PageUtility::IsChanging() && !ui::PopupManager::IsChanging();
}

// Starts from the initial count and not the current one, so calling it twice doesn't multiply
// twice. The fraction is cut off: 1.5 times 25 moves gives 37.
void MultiplyMoves(board::PlayGameController& controller) {
    const float factor = SolverManager::Instance().Setting().allowedMoveMultiplier;
    controller.SetAllowedMove(static_cast<int>(factor * static_cast<float>(controller.InitialAllowedMove())));
}

SolverRow::Counts Named(const SolverResult::EntityCounts& counts) {
    SolverRow::Counts named;
    for (const auto& [index, count] : counts)
        named.emplace_back(Name(index), count);
    return named;
}

CustomSolverResult RowOf(const SolverResult& result, const board::PlayGameController& controller) {
    using enum game::GameEndReason;
    ColoredDebug::Log(result.ToString(), foundation::DebugColor::Cyan);
    CustomSolverResult row;
    row.RepoId = "glintberry";
    // Whatever is neither a win nor an exploded time bomb is written as MOVE, other fail reasons
    // included.
    row.CustomEndResult = result.isCleared                                    ? WIN
                          : result.failReason == FailReason::TimeBombExploded ? TIME_BOMB
                                                                              : MOVE;
    row.DynamicDifficulty = result.dynamicDifficulty;
    row.InitialMoveCount = result.initialMoveCount;
    row.UsedMoveCount = result.usedMoveCount;
    row.ShuffleCount = result.shuffleCount;
    row.CascadeCount = result.cascadeCount;
    row.MaxCascadeCount = result.maxCascadeCount;
    row.LeftMissions = Named(result.leftMissions);
    if (result.leftEntities) row.LeftEntities = Named(*result.leftEntities);
    // Moves are kept as tile indices and need the board to become coordinates, so the controller
    // must still be alive here.
    for (const int index : result.moveInfos)
        row.MoveCoordinates.emplace_back(controller.GetTile(index)->X(), controller.GetTile(index)->Y());
    return row;
}

using SharedRow = std::shared_ptr<std::optional<CustomSolverResult>>;

// It lets go of the row however it ends.
Task<> SolveInto(SharedRow given, board::PlayGameController& controller, std::unique_ptr<ISolver> solver,
                 CancellationToken token) {
    // A parameter lives as long as the coroutine's frame, a local only until the body ends. Moving
    // the row into a local lets go of it at that point, by return or by exception, and
    // PlayOnScreen waits for just that.
    const SharedRow row = std::move(given);
    const std::optional<SolverResult> result = co_await solver->StartSolver(controller, token);
    // Without a result the row stays empty, which PlayOnScreen takes as a page that was left.
    if (result) *row = RowOf(*result, controller);
}

// The board of the solver's page, once that waits for a move.
Task<board::PlayGameController*> GetController(CancellationToken token) {
    constexpr double longestOpening = 60;
    // Until the change is over, the page may still hold the play before.
    const auto isUp = [] {
        // Asked in this order, as the page is only looked at once it is known to be the solver's.
        return AreScreensAtRest() && PlayPage::IsProcessingSolver() &&
               PlayPage::Instance()->IsWaitingForPlayer();
    };
    const double deadline = FrameLoop::Current().Time() + longestOpening;
    co_await WaitUntil([&] { return isUp() || FrameLoop::Current().Time() > deadline; }, token);
    // The wait ends by success or by the deadline, so the page is asked again to tell which.
    if (!isUp()) throw std::runtime_error("its page did not open");
    co_return PlayPage::Instance()->Controller();
}

// The solver's page has no popups that would lead out of it.
Task<> LeaveSolversPage() {
    // Waits without a token, since StopSolver has just cancelled the one of the run.
    co_await WaitUntil(AreScreensAtRest);
    // Checked after the wait: if the manager is active again by then, the page is left to the new
    // run.
    if (PlayPage::IsProcessingSolver() && !SolverManager::Instance().IsActive())
        PlayPage::Instance()->LeaveFor("MainPage");
}

}  // namespace

std::string SolverHandler::LevelPath() {
    return "Assets/data/text/" + game::DataSetManager::GetPostfix() + "/000_NORMAL/000_NORMAL";
}

int SolverHandler::GetLastLevelIndex() const {
    return game::LevelDataLoader::MaxLevel();
}

std::string SolverHandler::GetGoogleSheetId() const {
    return foundation::Configuration::Get<std::string>("Sheets.SolverSheetId", "solver");
}

void SolverHandler::StartLevel(int levelNumber) {
    // Levels are numbered from 1 but kept from 0: level 12 is stored as 11. Opening the page takes
    // the stored index, while the row and the level record take the number.
    levelIndexCache = levelNumber - 1;
}

void SolverHandler::StartSolver() {
    SolverUtility::Instance().settings.enableLog = true;
    // A new source for each run, as StopSolver may have cancelled the last one. It must be
    // replaced before the token is taken.
    cancelTokenSourceCache = {};
    tasks.Run(Play(cancelTokenSourceCache.Token()));
}

void SolverHandler::StopSolver() {
    cancelTokenSourceCache.Cancel();
    tasks.Run(LeaveSolversPage());
}

Task<> SolverHandler::Play(CancellationToken token) {
    const auto start = std::chrono::steady_clock::now();
    CustomSolverResult row;
    try {
        if (SolverConfigHelper::WithView.Get()) {
            row = co_await PlayOnScreen(token);
        } else {
            row = PlayUnseen();
        }
    } catch (const engine::TaskCancelled&) {
        // Caught ahead of the general case, so that a stopped run is not reported as a failed
        // level.
        throw;
    } catch (const std::exception& error) {
        co_return SolverManager::Instance().OnLevelFailed(error.what());
    }
    const std::chrono::duration<double> elapsed = std::chrono::steady_clock::now() - start;
    ColoredDebug::Log(fmt::format("{:.3f} s", elapsed.count()), foundation::DebugColor::Yellow);
    row.LevelIndex = levelIndexCache + 1;
    // A lost level counts as finished too; OnLevelFailed is for runs that broke off with an error.
    SolverManager::Instance().OnLevelFinished(row.CustomEndResult == game::GameEndReason::WIN, row);
}

Task<CustomSolverResult> SolverHandler::PlayOnScreen(CancellationToken token) {
    // Made before any screen changes, so that a wrong setting throws while the game is still where
    // it was.
    std::unique_ptr<ISolver> solver = SolverConfigHelper::GetSolver();
    if (TinkerdeckManager::Instance().IsActive()) TinkerdeckManager::Instance().CloseTinkerdeck();
    co_await WaitUntil(AreScreensAtRest, token);
    if (!game::ReadyPopup::GoToLevel(levelIndexCache, game::PlayedBy::Solver))
        throw std::runtime_error("it can't be opened from here");
    // Only now: on a home that stays, the popup after the closed one would come at once.
    ui::PopupManager::CloseAllImmediate();
    board::PlayGameController& controller = *co_await GetController(token);
    MultiplyMoves(controller);
    // Shared with the task below, which gets the second reference. When the count is back to 1,
    // the solver's task has let go of the row, whether it filled it or not.
    const SharedRow row = std::make_shared<SharedRow::element_type>();
    // The page's own task, so that it ends before the board does.
    PlayPage::Instance()->Run(SolveInto(row, controller, std::move(solver), token));
    co_await WaitUntil([&] { return row.use_count() == 1; }, token);
    if (!*row) throw std::runtime_error("its page was left");
    co_return **row;
}

// No coroutine, so the whole play runs within this one call and the game's frames wait for it. It
// takes no token and can't be stopped halfway.
CustomSolverResult SolverHandler::PlayUnseen() const {
    const int number = levelIndexCache + 1;
    std::optional<std::string> record = game::LevelDownloadHelper::LoadLevelTextAsset("MASTER", number);
    if (!record) throw std::runtime_error("there is no such level");
    const std::unique_ptr<ISolver> solver = SolverConfigHelper::GetSolver();
    // The game's own loop is in the middle of a frame.
    FrameLoop frames(engine::MakeVirtualClock());
    const std::unique_ptr<LevelPlay> play = LevelSource::OfRecord(std::move(*record), number).NewPlay(-1);
    MultiplyMoves(play->board);
    // The row is made while the play still exists, because RowOf reads tiles from its board.
    return RowOf(Solve(*play, *solver), play->board);
}

}  // namespace tools
