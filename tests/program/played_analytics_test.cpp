/*
 * Plays levels in driven games and checks what arrives at the game's servers, at the store and in
 * the data folder. The helpers read the event log's requests and play the board until a popup ends
 * the attempt. Tests that span several games hand the state on through a folder given as --data,
 * since each game otherwise stands alone.
 */
#include "backend/backend.h"
#include "backend/services/control_center_service.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "engine/core/temporary_folder.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/analytics/log_file_uploader.h"
#include "game/play/play_page.h"
#include "platform/game_center/client.h"
#include "platform/profile/profile.h"
#include "support/driven_game.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

// One value of each record of that name that the event log has received.
std::vector<std::string> Logged(DrivenGame& game, const std::string& event, const std::string& key) {
    std::vector<std::string> values;
    for (const backend::Request& request : game.Running().Servers().Requests("eventlog")) {
        if (request.Query("event") == event) values.push_back(request.Query(key));
    }
    return values;
}

// Valid only while the play page is the current page.
game::CustomPlayGameController& PlayedBoard() {
    return *ui::PageManager::CurrentPage<game::PlayPage>()->Controller();
}

// Moves for as long as the board is ready, so each move has to leave the board settled. The named
// popup must then be the only one open. A failed ASSERT leaves just this function, and the calling
// test goes on.
void PlayUntilPopup(DrivenGame& game, const std::string& name) {
    game.Wait(2);
    while (PlayedBoard().GetCurrentStateIndex() == board::GameStateIndex::READY)
        game.Move();
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().popups == std::vector{name}; }));
    game.Wait(8);
}

TEST(PlayedAnalyticsTest, ALevelWonAfterAPauseIsOneAttemptWhoseCoinsCarryItsSession) {
    DrivenGame game({"--level", "1"});
    game.Wait(2);
    game.Move();
    game.Away(60);
    game.Press("Gear");
    PlayUntilPopup(game, "ClearPopup");

    // Ends the test unless there is exactly one attempt, because a check below takes the first
    // element.
    ASSERT_THAT(Logged(game, "Clearinfo", "v1"), ElementsAre("1"));
    EXPECT_THAT(Logged(game, "Clearinfo", "v9"), ElementsAre("")) << "the pause is no reason of failure";
    // The 60 seconds spent away return in this value.
    EXPECT_THAT(Logged(game, "Clearinfo", "v7"), ElementsAre(EndsWith("_60_0")));
    EXPECT_THAT(Logged(game, "Clearinfo", "v3"), ElementsAre(StartsWith("000_NORMAL/000_NORMAL/1@&")));
    // After the coins and the lives that a new player begins with.
    EXPECT_THAT(Logged(game, "Tillward", "v4"), ElementsAre("", "", Logged(game, "Clearinfo", "v3").at(0)));
    EXPECT_EQ(Logged(game, "Tillward", "v8").at(0), "1000") << "what the player holds from the start";
    EXPECT_EQ(Logged(game, "Tillward", "v7").at(0), "2.00") << "and what it is worth";
    EXPECT_THAT(Logged(game, "connection_step", "v1"),
                testing::IsSupersetOf({"Enter_level_1", "Clear_Level_1"}));
    EXPECT_EQ(Logged(game, "level0_enter", "event").size(), 1u);
    EXPECT_EQ(Logged(game, "level0_cleared", "event").size(), 1u);
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(PlayedAnalyticsTest, GivingUpAndRunningOutOfMovesAreToldApartAndOnlyTheFirstTryIsMarked) {
    DrivenGame game({"--level", "2"});
    game.Wait(2);
    // Gives up the first attempt, which is logged with the reason CANCEL and a value beginning
    // with -1_.
    game::PlayPage::Instance()->ReplayGame();
    game.Wait(2);
    // With a single move allowed, the second attempt soon runs out and is logged with the reason
    // MOVE.
    PlayedBoard().SetAllowedMove(1);
    PlayUntilPopup(game, "ContinuePopup");
    ui::PopupManager::Close();
    game.Wait(2);
    game.Press("Try again");
    game.Wait(5);

    EXPECT_THAT(Logged(game, "Clearinfo", "v9"), ElementsAre("CANCEL", "MOVE"));
    EXPECT_THAT(Logged(game, "Clearinfo", "v4"), ElementsAre(StartsWith("-1_"), StartsWith("0_")));
    EXPECT_THAT(engine::ReadFile(engine::DataFolder() / "attribution.txt").value_or(""),
                HasSubstr(R"(retry_clicked {"v1":"2")"));
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(PlayedAnalyticsTest, AnAttemptKilledInTheBackgroundIsSentOnceWhenTheNextBegins) {
    const engine::TemporaryFolder left;
    {
        DrivenGame game({"--level", "2"});
        game.Wait(2);
        game.Move();
        game.Running().Phone().ToggleBackground();
        game.Running().Loop().RunFor(1);
        // Copied while the game is still in the background, so the copy holds what a process
        // killed there would leave behind. The orderly end of this game comes afterwards and
        // doesn't touch it.
        std::filesystem::copy(engine::DataFolder(), left.Path(), std::filesystem::copy_options::recursive);
    }
    // Each call starts a new game on the same copy. The first has to send the attempt left at
    // level 2, though level 1 is opened, and the second must find nothing more to send.
    const auto attemptsSentAtStart = [&] {
        DrivenGame game({"--data", left.Path(), "--level", "1"});
        game.Wait(8);
        return std::pair(Logged(game, "Clearinfo", "v3"), Logged(game, "Clearinfo", "v9"));
    };
    const auto [stages, reasons] = attemptsSentAtStart();
    EXPECT_THAT(stages, ElementsAre(StartsWith("000_NORMAL/000_NORMAL/2@&")));
    EXPECT_THAT(reasons, ElementsAre("pause_app"));
    EXPECT_THAT(attemptsSentAtStart().second, IsEmpty());
}

TEST(PlayedAnalyticsTest, AnAchievementThatTheStoreRefusedIsReportedAtTheNextClear) {
    DrivenGame game({"--level", "1"});
    game::PlayerInfo::SetHighestClearedLevelIndex(14);
    platform::game_center::Client::Authenticate();
    engine::DesktopGameServices& store = game.Running().Phone().gameServices;
    // Opens a level, ends it at once and returns the store's calls. Those made before the end are
    // taken and dropped first, so only the end's own calls are counted.
    const auto reportsOfAClear = [&] {
        game.Running().OpenLevel(0, 7);
        game.Wait(2);
        store.TakeCalls();
        PlayedBoard().OnGameEnd(true, false);
        game.Wait(1);
        return store.TakeCalls();
    };
    // Three clears in a row: the first makes two reports that the store refuses, the second makes
    // two that it accepts, and the third must make none.
    store.SetFault(engine::PhoneFault::Error);
    EXPECT_EQ(reportsOfAClear().size(), 2u);
    store.SetFault(engine::PhoneFault::None);
    EXPECT_THAT(reportsOfAClear(), ElementsAre(EndsWith(" 100"), EndsWith(" 100")));
    EXPECT_THAT(reportsOfAClear(), IsEmpty());
}

TEST(PlayedAnalyticsTest, TheThreeNewestLogsReachTheServerOnceTheRemoteLogIsAllowed) {
    const engine::TemporaryFolder data;
    std::vector<std::optional<std::string>> answers;
    // Each day is a new game on the same folder, so the logs gather there. The server fails on the
    // first three days, which leaves four logs on the 24th, of which only the 22nd, 23rd and 24th
    // are to arrive.
    for (const std::string day : {"21", "22", "23", "24"}) {
        DrivenGame game({"--data", data.Path(), "--date", "2026-12-" + day + "T12:00:00"});
        auto& uploader = *game.Running().Scene().Root().GetBelow<game::LogFileUploader>();
        game.Wait(1);
        // Set at the server, before the time away and the wait, so that the game can learn of it
        // before the warning is written.
        game.Running().Servers().Get<backend::ControlCenterService>().SetUserLevel(
            platform::Profile::LOG_REMOTE);
        game.Away(600);
        game.Wait(6);
        engine::Console::Write(engine::ConsoleEntry::Warning, "seen on day " + day);
        if (day != "24") game.Running().Servers().SetFault("logdumps", {.status = 500});
        answers.clear();
        // The callback comes once for each log: one answer on the first day, three on the last.
        uploader.Dispatch([&](const std::optional<std::string>& failure) { answers.push_back(failure); });
        game.Wait(1);
        if (day == "21") EXPECT_THAT(answers, ElementsAre("ProtocolError"));
    }
    EXPECT_THAT(answers, ElementsAre(std::nullopt, std::nullopt, std::nullopt));
    const std::string received = engine::ReadFile(data.Path() / "backend/logdumps.json").value_or("");
    // Compares two truths: the warning must be found for the later days and must be missing for
    // the 21st.
    for (const std::string day : {"21", "22", "23", "24"})
        EXPECT_EQ(received.find("Warning | seen on day " + day) != received.npos, day != "21") << day;
}

}  // namespace
}  // namespace program
