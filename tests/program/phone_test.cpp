/*
 * Drives the gallery's Phone page through the phone's screens and checks the answer that each one
 * gives back to the game. Further games check that the start options reach the platform layer, and
 * that a save which cannot be written is still reported.
 */
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform.h"
#include "platform/profile/profile.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "ui/lock/screen_lock.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::ElementsAre;

TEST(PhoneTest, EveryScreenOfThePhoneIsSeenAndAnsweredAboveALockedGame) {
    const struct {
        const char *button, *screen;
        std::vector<std::string> presses;
        const char* answer;
    } visits[] = {{"Alert", "Alert", {"Retry"}, "agreed: true"},
                  {"Links", "Alert", {"Privacy Policy", "Back to the game", "Accept"}, "accepted: true"},
                  {"Number", "NumberInput", {"2", "7", "OK"}, "number: 27"},
                  {"Date", "DatePicker", {"Year-10", "Month+", "OK"}, "date: 1990-02-01"},
                  {"Share", "Share", {"Cancel"}, "cancelled: true"},
                  {"Album", "Album", {"Night"}, "stored: avatar.png"},
                  {"Address", "Browser", {"Back to the game"}, "returns from the background: 0"},
                  {"Permission", "Permission", {"Allow"}, "permission: 2"},
                  {"Store", "Store", {"Back to the game"}, "returns from the background: 2"},
                  {"Background", "Background", {"Back to the game"}, "returns from the background: 3"},
                  {"Flexible update", "FlexibleUpdate", {"No thanks"}, "the update's flow has ended"},
                  {"Urgent update", "ImmediateUpdate", {"Update"}, "the update's flow has ended"}};
    DrivenGame game({"--gallery", "Phone"});
    // The rows share one game and their order matters: the count of returns from the background
    // stands at 0 after Address, 2 after Store and 3 after Background.
    for (const auto& visit : visits) {
        SCOPED_TRACE(visit.button);
        game.Press(visit.button);
        // Taken after the press on the game's own page and held to the end of the row, so the
        // phone's screen has to open and take its presses while the game is locked.
        const ui::ScreenLock lock;
        game.Wait(0.2);
        EXPECT_THAT(game.Look().popups, ElementsAre(visit.screen));
        game.SaveScreen(std::string("phone_") + visit.button);
        for (const std::string& label : visit.presses)
            game.Press(label);
        game.Wait(0.1);
        EXPECT_THAT(game.Look().texts, testing::Contains(visit.answer));
    }
    game.Key("End");
    game.SaveScreen("phone_page");
    EXPECT_TRUE(game.Look().Shows("Offline"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(PhoneTest, TheOptionsSayWhatAndWhereThePhoneIs) {
    const DrivenGame game(
        {"--country", "de", "--zone", "Asia/Seoul", "--system", "ios", "--offline", "--level", "1"});
    EXPECT_TRUE(platform::Platform::IsInitialized());
    // Follows from the country de although the zone is in Asia: the two options are independent.
    EXPECT_TRUE(platform::Platform::IsEU());
    EXPECT_TRUE(platform::ApplicationUtil::IsIOS());
    EXPECT_FALSE(engine::Device::IsReachable());
    // Seoul keeps the same offset in summer and winter, so the date of the run makes no
    // difference.
    EXPECT_EQ(engine::Clock::UtcNow().LocalOffset(), std::chrono::hours(9));
}

TEST(PhoneTest, AFailedSaveIsHeardThoughThePlayersLevelTurnsTheConsoleOff) {
    const TemporaryFolder folder;
    DrivenGame game({"--data", folder.Path() / "data"});
    // Done once the game is running, so that its start still finds the folder in order and only
    // the later save meets the obstacle.
    std::filesystem::remove(folder.Path() / "data" / "preferences");
    // A folder now has the file's name, so nothing can be written there, and having something
    // inside, it can't be removed like an empty one.
    std::filesystem::create_directories(folder.Path() / "data" / "preferences" / "in the file's way");
    platform::Profile::SetLastStageName("1");
    EXPECT_EQ(game.Look().warnings, 1);
    EXPECT_TRUE(std::filesystem::exists(folder.Path() / "data" / "crash_reports" / "000001.json"));
}

}  // namespace
}  // namespace program
