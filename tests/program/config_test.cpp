/*
 * Works the gallery pages for remote values, key values and the mobile SDK by their buttons, then
 * reads the texts on the screen. What a test needs from outside, such as an edited table or a push
 * message, is in place before the game is built.
 */
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::Contains;
using testing::HasSubstr;

// The half second after each press lets the page react, as the next button may only then be there.
void PressAndWait(DrivenGame& game, std::initializer_list<const char*> buttons) {
    for (const char* const button : buttons) {
        game.Press(button);
        game.Wait(0.5);
    }
}

TEST(ConfigTest, AnEditedRemoteTableArrivesAtTheNextStart) {
    const engine::TemporaryFolder folder;
    // ReplaceFile returns an error if there is one, so false means that the table was written.
    ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "backend" / "remoteconfig.json", R"({"android": {
        "Greeting": "Good morning", "StoreUpdate": {"version": "9999.0.0", "isOptionalUpdate": true}}})"));
    DrivenGame game({"--gallery", "RemoteValues", "--data", folder.Path()});
    PressAndWait(game, {"Check update"});
    game.SaveScreen("config_remote_values");
    EXPECT_THAT(game.Look().texts, Contains(HasSubstr("Good morning")));
    EXPECT_THAT(game.Look().texts, Contains("the optional version 9999.0.0 is offered"));
    // The version in the table hasn't changed; skipping it is what ends the offer.
    PressAndWait(game, {"Skip update"});
    EXPECT_THAT(game.Look().texts, Contains("the optional version 9999.0.0 is not offered"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ConfigTest, ASaveReachesTheKeyValueService) {
    DrivenGame game({"--gallery", "KeyValues"});
    // The save holds one cake. The second is baked only on the phone, so when the server wins the
    // count falls from 2 back to 1.
    PressAndWait(game, {"Bake a cake", "Save", "Bake a cake", "Server wins"});
    game.SaveScreen("config_key_values");
    EXPECT_THAT(game.Look().texts, Contains(HasSubstr("cakes: 1")));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ConfigTest, ANewInstallAsksForNotificationsAndHearsTheMessageThatOpenedIt) {
    DrivenGame game({"--gallery", "MobileSdk", "--first-prompts", "--push", "title=Welcome back&gift=3"});
    game.Wait(0.5);
    PressAndWait(game, {"Allow", "Agree", "Sign in"});
    game.SaveScreen("config_mobile_sdk");
    // All three parts must stand in one and the same text.
    EXPECT_THAT(game.Look().texts,
                Contains(testing::AllOf(HasSubstr("Message: Welcome back"), HasSubstr("Consent: Granted"),
                                        HasSubstr("Signed in: yes"))));
    EXPECT_EQ(game.Look().warnings, 0);
}

}  // namespace
}  // namespace program
