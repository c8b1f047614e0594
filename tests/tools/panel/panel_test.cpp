/*
 * Checks the panel itself during a level: which presses open it, that its input stays away from
 * the page below, and how its controls round and store values. The tests start at level 3 and send
 * mouse, touch and key input, then look at the panel, the page's moves or the preferences.
 */
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "game/play/play_page.h"
#include "panel_fixture.h"
#include "tools/panel/cheat_manager.h"
#include "tools/panel/tinkerdeck_elements.h"

namespace tools {
namespace {

using game::PlayPage;

TEST(Panel, OpensOnceForEachLongPressAtAnySpeed) {
    TestersGame game({"--level", "3"});
    // With game time stopped, the length of a press has to be measured in real time. 0.4 seconds
    // are too short, 0.6 are enough.
    engine::FrameLoop::Current().SetTimeScale(0);
    game.HoldRightButton(0.4);
    EXPECT_FALSE(game.IsPanelOpen());

    engine::Input& input = game.Running().Scene().Input();
    input.SetButton(engine::MouseButton::Second, true);
    game.Wait(0.6);
    ASSERT_TRUE(game.IsPanelOpen());
    game.TapOn("Close");
    // The button is still down, and one more second of holding must not open the panel again.
    game.Wait(1);
    EXPECT_FALSE(game.IsPanelOpen());
    input.SetButton(engine::MouseButton::Second, false);

    for (int finger = 1; finger <= 3; ++finger) {
        // Looked at before the next finger goes down, so none, one and two fingers are ruled out
        // and the third has to open it.
        EXPECT_FALSE(game.IsPanelOpen()) << finger - 1 << " fingers";
        input.TouchDown(finger, {finger * 50.f, 600});
        game.Wait(0.6);
    }
    EXPECT_TRUE(game.IsPanelOpen());
}

TEST(Panel, RunsTheCheatsOfTheScreenThatIsShown) {
    TestersGame game({"--level", "3"});
    const int movesAtFirst = PlayPage::Instance()->Controller()->AllowedMove();
    game.OpenTab("Solver");
    // Neither the board below nor the page's keys hear of what is done on the panel.
    game.TypeInto("Levels/Field", "");
    game.TapOn("Levels/Field");
    // On the page this key sets the moves to 1, as shown further down; here it must go to the
    // field alone. The nine taps after it cross the board's width.
    game.Key("0");
    game.Key("Return");
    for (float x = -200; x <= 200; x += 50)
        game.Tap({x, -330});
    game.Wait(1);
    EXPECT_EQ(PlayPage::Instance()->Controller()->AllowedMove(), movesAtFirst);

    game.OpenTab("Cheat");
    game.OpenTab("Solver");
    game.OpenTab("Cheat");
    // Coming back to the tab must not list the cheats a second time.
    EXPECT_EQ(game.OnPanel("CheatView/Content").ChildCount(),
              std::ssize(CheatManager::Instance().GetCheatInfos()));
    game.SaveScreen("panel_cheats");
    game.TapOn("Move to 5");
    EXPECT_EQ(PlayPage::Instance()->Controller()->AllowedMove(), 5);
    game.Key("0");
    EXPECT_EQ(PlayPage::Instance()->Controller()->AllowedMove(), 1);

    // Its buttons outlive the page.
    PlayPage::Instance()->LeaveFor("MainPage");
    game.Wait(3);
    game.TapOn("Fail Level");
    EXPECT_EQ(game.Look().page, "MainPage");
    EXPECT_EQ(game.Running().WarningCount(), 0);
}

TEST(Panel, SlidersRoundToOneDecimalAndControlsKeepTheirValues) {
    TestersGame game({"--level", "3"});
    // Stored before the tab opens, because the toggle takes its state from there. A number other
    // than 1 counts as on too.
    engine::Preferences::Current().SetInt("Solver.RandomMode", 5);
    game.OpenTab("Solver");
    EXPECT_TRUE(game.OnPanel("RandomMode").Get<TinkerdeckToggle>()->IsOn());
    auto& moves = *game.OnPanel("Moves").Get<TinkerdeckSliderField>();
    // Halves go to the even digit: 1.25 becomes 1.2 but 1.75 becomes 1.8.
    for (const auto& [given, settled] : {std::pair{1.25f, 1.2f}, {1.75f, 1.8f}, {1.26f, 1.3f}}) {
        moves.SetValue(given);
        EXPECT_EQ(moves.Value(), settled);
    }
    EXPECT_TRUE(game.Look().Shows("x1.3"));
    moves.Save();
    // The rounded value is stored, not the 1.26 that was given.
    EXPECT_EQ(engine::Preferences::Current().GetFloat("Solver.AllowedMoveMultiplier"), 1.3f);
}

}  // namespace
}  // namespace tools
