/*
 * Opens three popups on top of each other in the gallery and closes them by key and by button,
 * checking what remains each time.
 */
#include "support/driven_game.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using testing::ElementsAre;

TEST(PopupsTest, TheGalleryStacksThreeAndTheBackKeyClosesOnlyTheTopOne) {
    DrivenGame game({"--gallery", "Popups", "--notch", "--size", "450x900"});
    for (const char* button : {"Show one", "More", "More"}) {
        game.Press(button);
        game.Wait(0.5);
    }
    EXPECT_THAT(game.Look().popups, ElementsAre("Coins", "Hearts", "Scoop"));
    game.SaveScreen("popups");
    // Closes Scoop, and the Close button after it belongs to Hearts, so Coins is left.
    game.Key("Escape");
    game.Wait(0.2);
    game.Press("Close");
    game.Wait(0.2);
    EXPECT_THAT(game.Look().popups, ElementsAre("Coins"));
    game.Press("Take");
    game.Wait(0.2);
    game.Key("Escape");
    EXPECT_TRUE(game.Look().Shows("Coins: taken"));
    EXPECT_EQ(game.Look().page, "Blue");
    EXPECT_EQ(game.Look().warnings, 0);
    game.SaveScreen("popups_closed");
}

}  // namespace
}  // namespace program
