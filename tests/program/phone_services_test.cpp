/*
 * Drives the gallery's Services page and checks notifications, the screens of the services, and
 * what becomes of a logged error. The tests press buttons and read the popups and texts then on
 * the screen. Where a state must outlive a game or be read from disk, they hand the game a
 * temporary data folder.
 */
#include "engine/core/files.h"
#include "support/driven_game.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::ElementsAre;

TEST(PhoneServicesTest, ANotificationShowsAtItsTimeAfterARestartAndACancelledOneNever) {
    const TemporaryFolder folder;
    // Both runs share the folder, so the second finds what the first has left, and only the clock
    // differs.
    const auto startAt = [&](const std::string& time) {
        return std::vector<std::string>{"--gallery",   "Services", "--data",
                                        folder.Path(), "--date",   "2026-12-26T" + time};
    };
    const std::string title = "All lives are back ❤️";
    {
        // Ends with this scope, before the second game starts on the same folder.
        DrivenGame game(startAt("12:00:00"));
        game.Press("Notify soon");
        game.Press("Cancel all");
        game.Press("In 90 minutes");
        game.Wait(4);
        game.Press("Notifications");
        game.Wait(0.1);
        EXPECT_TRUE(game.Look().Shows("1 scheduled, 0 shown"));
        game.SaveScreen("services_notifications");
    }
    // Ninety minutes after 12:00:00 is 13:30:00. The checks fall at about 13:29:58, before it, at
    // 13:30:01, with the banner up, and at 13:30:07, when it has gone again.
    DrivenGame game(startAt("13:29:57"));
    game.Wait(1);
    EXPECT_FALSE(game.Look().Shows(title));
    game.Wait(3);
    EXPECT_TRUE(game.Look().Shows(title));
    game.SaveScreen("services_banner");
    game.Wait(6);
    EXPECT_FALSE(game.Look().Shows(title));
}

TEST(PhoneServicesTest, EachScreenOfTheServicesIsSeenAndLeft) {
    const struct {
        std::vector<std::string> presses;
        const char *screen, *text;
    } visits[] = {
        {{"Settings", "Turn off"}, "NotificationSettings", "The notifications of Glintberry are off."},
        {{"Achievements"}, "GameSignIn", "Sign in"},
        {{"Unlock", "Achievements"}, "Achievements", "🏆 Novice: unlocked\nClear 5 levels."},
        {{"Help"}, "Help", "Contact us"},
        {{"Help", "How do I play?"}, "HelpAnswer", "How do I play?"},
        {{"Help", "Contact us", "A purchase is missing.", "I have lost my progress."},
         "Conversation",
         "You: I have lost my progress."},
        {{"Help", "Contact us", "What support is told"}, "HelpMetadata", "purchase_count: 0"},
        {{"Report an ad"}, "Mail", "Mail"},
        {{"Linked level"}, "Alert", "Version 3 has no level 12."}};
    DrivenGame game({"--gallery", "Services", "--link", "blast-deeplink://play?level=12&version=3"});
    EXPECT_TRUE(game.Look().Shows("link: play, level = 12, version = 3"));
    // One game serves all rows, so whatever a row changes is still there for the later ones.
    for (const auto& [presses, screen, text] : visits) {
        SCOPED_TRACE(screen);
        for (const std::string& label : presses) {
            game.Press(label);
            game.Wait(0.2);
        }
        ASSERT_THAT(game.Look().popups, testing::Contains(screen));
        EXPECT_THAT(game.Look().texts, testing::Contains(text));
        game.SaveScreen(std::string("services_") + screen);
        // Counted once before the first key: one Escape for each open popup has to bring back the
        // bare page, from which the next row's presses start.
        for (size_t open = game.Look().popups.size(); open > 0; --open)
            game.Key("Escape");
        ASSERT_THAT(game.Look().popups, ElementsAre());
    }
}

TEST(PhoneServicesTest, AnErrorLeavesAReportInTheDataFolderAndADumpReachesTheServer) {
    const TemporaryFolder folder;
    DrivenGame game({"--gallery", "Services", "--data", folder.Path()});
    game.Wait(1);
    game.Press("Log an error");
    // Read without a wait, so the report must be on disk by the time the press returns.
    EXPECT_THAT(engine::ReadFile(folder.Path() / "crash_reports" / "000001.json"),
                testing::Optional(testing::HasSubstr("The gallery has made up an error")));
    game.Press("Upload the log");
    game.Wait(1);
    EXPECT_TRUE(game.Look().Shows("the dump has arrived"));
}

}  // namespace
}  // namespace program
