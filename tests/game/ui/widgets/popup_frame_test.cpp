/*
 * Plays the Frame page of the gallery with presses, keys and waits, and judges popups by what the
 * screen shows: which are listed, which texts are seen, whether input is locked and whether
 * warnings were logged. A popup hides when another opens over it and comes back once when that one
 * closes. Every test begins with the sample popup open, because the fixture's constructor opens
 * it.
 */
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "program/program.h"
#include "support/driven_game.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using ui::PopupManager;

class PopupFrameTest : public testing::Test {
protected:
    PopupFrameTest() { Open(); }

    void Open() {
        game.Press("Open");
        game.Wait(0.5);
    }
    // Dereferences the current popup, so one must be open.
    static ui::BasePopupHandler& Top() { return *PopupManager::CurrentPopup<ui::BasePopupHandler>(); }

    program::DrivenGame game{{"--gallery", "Frame"}};
};

TEST_F(PopupFrameTest, APopupStepsAsideAndComesBackOnce) {
    game.SaveScreen("popup_frame");
    game.Press("Shop");
    game.Wait(1);
    // The hidden popup stays in the list; only its text has left the screen.
    EXPECT_THAT(game.Look().popups, ElementsAre("Sample", "SlidingSample"));
    EXPECT_FALSE(game.Look().Shows("Out of Lives"));
    game.Press("Later");
    game.Wait(1);
    EXPECT_TRUE(game.Look().Shows("Out of Lives"));
    EXPECT_TRUE(game.Look().Shows("came back: 1"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(PopupFrameTest, OneThatWasClosedWhileAsideDoesNotComeBack) {
    game.Press("Shop");
    game.Wait(1);
    ui::PopupManager::CloseAllImmediate({}, ui::AfterClose::Keep);
    game.Wait(0.5);
    EXPECT_FALSE(game.Look().Shows("Out of Lives"));
    EXPECT_FALSE(game.Look().locked);
}

TEST_F(PopupFrameTest, TheBackKeyAtAnyMomentClosesOnlyWhatIsSeen) {
    game.Press("Shop");
    // No wait stands between the presses, so they also fall into running animations. The limit of
    // 200 ends the loop if a popup never closes.
    for (int presses = 0; presses < 200 && !game.Look().popups.empty(); ++presses)
        game.Key("Escape");
    game.Wait(0.5);
    EXPECT_THAT(game.Look().popups, ElementsAre());
    EXPECT_TRUE(game.Look().Shows("came back: 1"));
    EXPECT_FALSE(game.Look().locked);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(PopupFrameTest, OneWithoutAnAnimationIsHiddenAllTheSameAndCanBeClosedUnseen) {
    ui::BasePopupHandler& popup = Top();
    dynamic_cast<Component*>(popup.GetAnimation())->Destroy();
    // Nobody waits for it.
    (void)PopupUtility::HideSpuriously(&popup);
    game.Wait(0.2);
    EXPECT_FALSE(game.Look().Shows("Out of Lives"));

    PopupUtility::CloseImmediately();
    // The popup was closed while hidden, so a late request to show it must neither bring it back
    // nor run the callback.
    const Task<> showing = PopupUtility::ShowSpuriously(&popup, [] { ADD_FAILURE(); });
    game.Wait(0.5);
    EXPECT_THAT(game.Look().popups, ElementsAre());
    EXPECT_FALSE(game.Look().Shows("Out of Lives"));
}

TEST_F(PopupFrameTest, AButtonShrinksOnlyWhileItIsHeldAndCanBePressed) {
    Input& input = game.Running().Scene().Input();
    for (const auto& [name, heldScale] : {std::pair("BlueButton", 0.94f), std::pair("Sold out", 1.f)}) {
        SceneObject& button = *Top().Object().FindBelow(name);
        input.TouchDown(1, button.WorldPosition().Flat());
        game.Wait(0.2);
        EXPECT_FLOAT_EQ(button.LocalScale().x, heldScale) << name;
        // As a purchase does that comes through under the finger.
        button.Get<engine::Button>()->SetInteractable(false);
        // The button was switched off while held, and must still grow back to its full size on
        // release.
        input.TouchUp(1, button.WorldPosition().Flat());
        game.Wait(0.2);
        EXPECT_FLOAT_EQ(button.LocalScale().x, 1) << name;
    }
}

}  // namespace
}  // namespace game
