/*
 * Runs the solver from its tab, from code and from program arguments, and compares the rows it
 * leaves behind. RunnerTest keeps one game alive and reads the sheets from the files of its
 * simulated servers; UnattendedRunTest starts a game for each run in a folder of its own and reads
 * the files written there. Sending takes time, so rows are read after a wait or once the run is
 * over.
 */
#include "backend/backend.h"
#include "backend/services/control_service.h"
#include "backend/sheets/sheet_service.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "game/board/progress/player_info.h"
#include "game/play/level_data_loader.h"
#include "game/play/play_page.h"
#include "panel_fixture.h"
#include "tools/runner/runs/play_record_manager.h"
#include "tools/runner/runs/solver_config_helper.h"
#include "tools/runner/runs/solver_manager.h"

namespace tools {
namespace {

using game::PlayPage;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;
using testing::ThrowsMessage;

// A missing file gives no lines, and empty lines are dropped, so a line break at the end adds no
// row.
std::vector<std::string> LinesOf(const std::filesystem::path& file) {
    const std::string text = engine::ReadFile(file).value_or("");
    std::vector<std::string> lines;
    for (const std::string_view line : engine::Split(text, '\n')) {
        if (!line.empty()) lines.emplace_back(line);
    }
    return lines;
}

class RunnerTest : public testing::Test {
protected:
    static SolverManager& Runner() { return SolverManager::Instance(); }
    std::vector<std::string> Rows(const std::string& document, const std::string& sheet) {
        // Gives rows that are still on their way time to arrive.
        game.Wait(2);
        return LinesOf(game.Running().Servers().Get<backend::SheetService>().FileOf(document, sheet));
    }
    void RunToItsEnd(SolverSetting setting) {
        Runner().StartSolver(std::move(setting));
        // A failed ASSERT leaves just this helper; the test that called it goes on.
        ASSERT_TRUE(game.WaitUntil([] { return !Runner().IsActive(); }, 300));
    }

    // Date and zone are fixed because the names of the sheets contain the day.
    TestersGame game{{"--level", "5", "--date", "2026-12-26T12:00:00", "--zone", "UTC"}};
};

TEST_F(RunnerTest, ARunFromTheTabWritesARowForEachPlay) {
    game.OpenTab("SolverConfig");
    game.TapOn("Play on the screen");
    game.TapOn("Like a player");
    game.TapOn("By trying it");
    game.SaveScreen("panel_solver_config");
    game.TapOn("By its hint");
    game.OpenTab("Solver");
    game.TypeInto("Levels/Field", "1-2000000000");
    game.TapOn("Solve");
    EXPECT_TRUE(game.Look().Shows(
        fmt::format("\"1-2000000000\": the levels go from 1 to {}", game::LevelDataLoader::MaxLevel())));

    game.TypeInto("Levels/Field", "abc");
    game.TapOn("Solve");
    EXPECT_TRUE(game.Look().Shows("\"abc\" names no level"));

    // The part that names no level is passed over as long as others do: levels 1, 2 and 7, twice
    // each, make six rows.
    game.TypeInto("Levels/Field", "1-2,x,7");
    game.TypeInto("PlayCount/Field", "2");
    game.TypeInto("CustomLabel/Field", "a/b");
    game.SaveScreen("panel_solver");
    game.TapOn("Solve");
    const std::string sheet = "20261226#1&a/b@";
    // Accepts either result, since a play may be won or run out of moves.
    const auto play = [](const char* levelAndTry) {
        return ContainsRegex(std::string("^glintberry,[0-9.]+,") + levelAndTry + ",(WIN|MOVE),.*[0-9]:[0-9]");
    };
    EXPECT_THAT(Rows("solver", sheet), ElementsAre(StartsWith("RepoId,AppVersion,"), play("1,1"), play("1,2"),
                                                   play("2,1"), play("2,2"), play("7,1"), play("7,2")));

    // A second run goes on below, also one that can't ask where that is at first, and one in batches.
    backend::SetFaultFromText(game.Running().Servers(), "sheets:status=500,times=3");
    // Two plays don't fill a batch of 5, so the rest has to be sent when the run ends.
    Runner().SendLogLevelCount = 5;
    // "-2" starts from level 1. With five times the moves the first try wins and the run advances,
    // so the other eight tries aren't used and two rows are added.
    RunToItsEnd({.sheetName = sheet,
                 .levels = "-2",
                 .advanceAfterWinning = true,
                 .playCount = 9,
                 .allowedMoveMultiplier = 5});
    EXPECT_THAT(Rows("solver", sheet),
                ElementsAre(testing::_, play("1,1"), play("1,2"), play("2,1"), play("2,2"), play("7,1"),
                            play("7,2"), play("1,1"), play("2,1")));
    // Levels won by the solver don't count as the player's progress.
    EXPECT_EQ(game::PlayerInfo::HighestClearedLevelIndex(), 0);
}

TEST_F(RunnerTest, NothingIsPlayedAfterStop) {
    SolverConfigHelper::WithView.Set(false);
    Runner().StartSolver({.sheetName = "stopped", .levels = "1-"});
    Runner().StopSolver();
    // The heading and a single play, though "1-" asks for the levels up to the last.
    EXPECT_THAT(Rows("solver", "stopped"), SizeIs(2));
}

TEST_F(RunnerTest, PlaysOnTheScreenUntilTheListEndsOrItIsStopped) {
    RunToItsEnd({.sheetName = "seen", .levels = "1", .playCount = 2, .allowedMoveMultiplier = 1.5});
    SolverConfigHelper::WithView.Set(false);
    RunToItsEnd({.sheetName = "seen", .levels = "1", .allowedMoveMultiplier = 1.5});
    const std::vector<std::string> rows = Rows("solver", "seen");
    ASSERT_THAT(rows, SizeIs(4));
    constexpr int initialMoves = 5;
    // Row 2 was played on the screen and row 3 without it; the multiplier must give both the same
    // number of moves.
    EXPECT_EQ(engine::Split(rows[2], ',')[initialMoves], engine::Split(rows[3], ',')[initialMoves]);
    EXPECT_EQ(game::PlayerInfo::HighestClearedLevelIndex(), 0);

    SolverConfigHelper::WithView.Set(true);
    for (const bool isLeft : {false, true}) {
        Runner().StartSolver({.sheetName = "seen", .levels = "20"});
        // Waits until the level is really being played, so that the run is cut off in the middle.
        ASSERT_TRUE(game.WaitUntil(
            [] { return PlayPage::IsProcessingSolver() && PlayPage::Instance()->IsRunning(); }));
        game.Wait(1);
        isLeft ? PlayPage::Instance()->LeaveFor("MainPage") : Runner().StopSolver();
        game.Wait(3);
        EXPECT_FALSE(Runner().IsActive());
        // Stopping is no failure, but leaving the page is, and the message names the level.
        EXPECT_EQ(Runner().Failure(), isLeft ? "level 20: its page was left" : "");
        EXPECT_FALSE(PlayPage::IsProcessingSolver());
    }
    // Still the heading and three plays: runs that were cut off leave no row.
    EXPECT_THAT(Rows("solver", "seen"), SizeIs(4));
}

TEST_F(RunnerTest, RecordsTheLevelsThatArePlayedByHand) {
    game.OpenTab("PlayRecord");
    game.TapOn("Start");
    game.SaveScreen("panel_play_record");
    game.TapOn("Close");
    game.Key("F");
    game.Wait(2);
    // Two at once, as no hand could.
    PlayRecordManager::Instance().SendLog({"first"});
    PlayRecordManager::Instance().SendLog({"second"});
    PlayRecordManager::Instance().StopRecord();
    // Comes after the stop and must be dropped, while the two sent before it are kept in their
    // order.
    PlayRecordManager::Instance().SendLog({"late"});
    EXPECT_THAT(
        Rows("plays", "Glintberry:2026-12-26"),
        ElementsAre(StartsWith("앱 버전"), HasSubstr(",4,"), StartsWith("first"), StartsWith("second")));

    game.OpenTab("PlayRecord");
    // A name of blanks counts as none, so recording doesn't start.
    game.TypeInto("Sheet name/Field", " ");
    game.TapOn("Start");
    EXPECT_FALSE(PlayRecordManager::Instance().IsActive());
}

// Works in a temporary folder, as a run writes its files relative to the current one. The old path
// is taken before the constructor's body changes it, and the destructor's body goes back there
// before the members, and with them the folder, are destroyed.
class UnattendedRunTest : public testing::Test {
protected:
    UnattendedRunTest() { std::filesystem::current_path(folder.Path()); }
    ~UnattendedRunTest() override { std::filesystem::current_path(before); }

    const std::filesystem::path before = std::filesystem::current_path();
    engine::TemporaryFolder folder;
};

TEST_F(UnattendedRunTest, EndsWhenAllResultsHaveArrived) {
    { const program::DrivenGame run({"runGROUP=a night", "Levels=1-3", "PlayCount=2"}); }
    std::vector<std::string> log, results, kept;
    for (const auto& file : std::filesystem::recursive_directory_iterator("a night")) {
        // This file may lie at any depth; the group's own folder holds the kept rows as .csv and
        // the log under another extension.
        if (file.path().filename() == "solver-log.csv") results = LinesOf(file);
        if (file.path().parent_path() == "a night" && file.is_regular_file())
            (file.path().extension() == ".csv" ? kept : log) = LinesOf(file);
    }
    EXPECT_THAT(log, testing::Contains(StartsWith("OnEndGame: ")).Times(6));
    EXPECT_THAT(log.back(), StartsWith("OnEndSolver: "));
    // Three levels played twice make six rows, and the heading is the seventh.
    ASSERT_THAT(kept, SizeIs(7));
    EXPECT_THAT(kept[0], StartsWith("RepoId,"));
    EXPECT_THAT(kept[6], StartsWith("glintberry,"));
    // Seven here as well, but without a heading: six plays and the TOTAL line.
    ASSERT_THAT(results, SizeIs(7));
    EXPECT_THAT(results[0], ContainsRegex(",a night,1,00:00:[0-9.]+,(WIN|MOVE),.*,glintberry,"));
    EXPECT_THAT(results[6], testing::EndsWith(",TOTAL,0,0"));
}

TEST_F(UnattendedRunTest, FailsAndNamesWhatIsWrong) {
    // Pairs the arguments with a part of the message they must lead to. An answer of status 200
    // fails too when its body is a web page.
    const std::pair<std::vector<std::string>, const char*> cases[]{
        {{"RunGroup=../up", "Levels=1"}, "\"../up\""},
        {{"RunGroup=a", "Levels=1,999"}, "\"999\""},
        {{"RunGroup=a", "Levels=x"}, "names no level"},
        {{"RunGroup=a", "Levels=1", "PlayCount=two"}, "PlayCount"},
        {{"RunGroup=a", "Levels=1", "--fail", "solverlog:status=500"}, ".csv"},
        {{"RunGroup=a", "Levels=1", "--fail", "solverlog:status=200,body=<html>sign in</html>"}, "endpoint"},
        {{"RunGroup=a"}, "Levels="},
    };
    // The run takes place in the constructor, so that is where the exception has to come from.
    for (const auto& [arguments, message] : cases)
        EXPECT_THAT([&] { program::DrivenGame run(arguments); },
                    ThrowsMessage<std::exception>(HasSubstr(message)));
}

}  // namespace
}  // namespace tools
