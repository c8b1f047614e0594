/*
 * Uses the four boosters of a running level and follows each from its button to the end of its
 * animation. A press selects the booster, a tap on the board spends it, and input stays locked
 * while the tool is shown. The waits between the steps place the checks inside or after the
 * animation, so they depend on its length.
 */
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/play/play_page.h"
#include "program/support/home_game.h"
#include "resources/pool/pool.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(IngameBoosterTest, EachToolCostsOneAndHoldsTheBoardUntilItStrikes) {
    program::HomeGame game(18);
    game.StartLevel();
    game.Wait(1.5);
    for (const auto& [button, item, tool] : {std::tuple("Hammer", ItemId::Scoop, "BoosterHammer"),
                                             {"Horizontal", ItemId::RollingPin, "HoneyBrush"},
                                             {"Vertical", ItemId::PastryBag, "HoneyStick"},
                                             {"Shuffle", ItemId::MixingBowl, "MagicWand"}}) {
        SCOPED_TRACE(button);
        const int owned = Wallet::GetItemCount(item);
        // One more than before is put in the wallet, so a count back at owned proves that exactly
        // one was spent, already while the tool is moving.
        Wallet::Gain(item, 1);
        game.Press(button);
        game.Wait(0.5);
        ASSERT_NE(IngameBoosterHandler::SelectedIngameBooster(), nullptr);
        if (button == std::string("Hammer")) game.SaveScreen("booster_selected");
        game.Tap({150, -225});
        game.Wait(0.3);
        EXPECT_TRUE(IngameBoosterHandler::IsBoosterAnimating());
        EXPECT_TRUE(PlayPage::Instance()->Controller()->IsLockedInput());
        EXPECT_EQ(Wallet::GetItemCount(item), owned);
        game.Wait(0.25);
        game.SaveScreen(std::string("tool_") + tool);
        game.Wait(4);
        EXPECT_FALSE(IngameBoosterHandler::IsBoosterAnimating());
        EXPECT_EQ(BoosterData::IngameBoosterAbility(), nullptr);
        // The tool's object has to be back in the pool, or it would stay in use after the strike.
        EXPECT_THAT(resources::Pool::GetUsingItems(tool), testing::IsEmpty());
    }
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(IngameBoosterTest, ThreeAreGivenOnTheLevelWhereTheyAreFreeAndShowNoCount) {
    program::HomeGame game(8);
    game.StartLevel();
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Scoop), 3);
    EXPECT_FALSE(game.Shows("3"));
}

}  // namespace
}  // namespace game
