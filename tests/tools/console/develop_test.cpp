/*
 * Plays whole testers' games with keys and taps and reads the results off the screen. One test
 * follows the overlay's counters through a play and its restart; the other puts the sample popup,
 * the develop objects and the scene listener into a running scene by hand. Game time has to pass
 * between a step and its check, which is what the waits are for.
 */
#include "../panel/panel_fixture.h"
#include "board/view/tile_view.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/play/play_page.h"
#include "game/views/play/custom_play_game_view.h"
#include "platform/consent/notices/privacy_policy_popup.h"
#include "tools/develop/develop_object.h"
#include "tools/develop/edit_scene_listener.h"
#include "tools/develop/privacy_policy_popup_sample.h"
#include "ui/lock/screen_lock.h"

#include <fmt/format.h>

namespace tools {
namespace {

// S has to arrive while Alt is down, and Alt is let go so that later keys come alone. The same
// keys show the overlay and hide it.
void SwitchOverlay(TestersGame& game) {
    game.Running().Scene().Input().KeyDown("Left Alt");
    game.Key("S");
    game.Running().Scene().Input().KeyUp("Left Alt");
    game.Wait(0.6);
}

TEST(DevelopOverlay, CountsWhatHappensInEachPlay) {
    TestersGame game({"--level", "18"});
    game::PlayPage& page = *game::PlayPage::Instance();
    const auto awaitBoard = [&] { return game.WaitUntil([&] { return page.IsWaitingForPlayer(); }, 10); };
    EXPECT_FALSE(game.Look().Shows("Level: 18"));
    SwitchOverlay(game);
    ASSERT_TRUE(awaitBoard());
    // Read before the first move: with 20 moves allowed, the overlay must show "2 / 18" after two
    // of them and "0 / 20" after the restart.
    const int moves = page.Controller()->AllowedMove();

    game.Move();
    game.Move();
    game::Wallet::Gain(game::ItemId::MixingBowl, 1);
    game.Press("Shuffle");
    const board::Tile& tile = *page.Controller()->GetBestInteraction()->InputTiles()[0];
    game.Tap(page.View().GetTileView(tile)->Object().WorldPosition().Flat());
    game.Wait(4);
    game.SaveScreen("develop_overlay");
    EXPECT_THAT(game.Look().texts, testing::IsSupersetOf<std::string>(
                                       {"Level: 18", fmt::format("MoveCount: 2 / {}", moves - 2),
                                        "ShuffleCount: 1", "Use: HAM:0 | HOR:0 | VER:0 | SHU:1"}));

    game.Key("R");
    game.Wait(2.2);
    EXPECT_THAT(game.Look().texts, testing::IsSupersetOf<std::string>(
                                       {fmt::format("MoveCount: 0 / {}", moves), "ShuffleCount: 0",
                                        "Use: HAM:0 | HOR:0 | VER:0 | SHU:0", "PlayTime: 2"}));
    SwitchOverlay(game);
    EXPECT_FALSE(game.Look().Shows("Level: 18"));
}

TEST(DevelopObjects, TheSampleAsksUntilItIsAcceptedAndTheListenerOpensTheEditor) {
    using platform::consent::PrivacyPolicyPopup;
    TestersGame game({"--level", "3"});
    engine::SceneObject& root = game.Running().Scene().Root();
    // Adds a new sample each time, so whether it asks depends on what the earlier answers left
    // behind.
    const auto sampleAsks = [&] {
        root.AddChild("Sample").Add<PrivacyPolicyPopupSample>();
        game.Wait(0.1);
        return PrivacyPolicyPopup::IsShowing();
    };
    ASSERT_TRUE(sampleAsks());
    game.SaveScreen("privacy_sample");
    // Hiding the popup is no consent, so the next sample asks again; after the button is pressed,
    // it does not.
    PrivacyPolicyPopupSample::HidePopup();
    ASSERT_TRUE(sampleAsks());
    game.Press("확인");
    auto& forTesters = root.AddChild("ForTesters").Add<DevelopObject>();
    auto& forNobody = root.AddChild("ForNobody").Add<DevelopObject>();
    forNobody.Type = 0;
    EXPECT_FALSE(sampleAsks());
    EXPECT_TRUE(forTesters.IsActive());
    EXPECT_FALSE(forNobody.IsActive());

    // Locked beforehand, so that the last check shows the editor opening with the screen free.
    ui::ScreenLock::Lock();
    EditSceneListener().OnChangeSceneComplete();
    game.Wait(1);
    EXPECT_EQ(game.Look().page, "EditPage");
    EXPECT_FALSE(game.Look().locked);
}

}  // namespace
}  // namespace tools
