/*
 * Plays whole visits to a level, from the home through popups to the home again, and checks what
 * they cost the player. The helpers wait for a popup or for a board that takes taps, and developer
 * actions shorten the way to a win or to the last move. Coins, boosters and fails are compared
 * with amounts noted before the level starts, since they outlast the page. Most visits also end by
 * checking that no warning was logged.
 */
#include "board/view/tile_view.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/play/play_page.h"
#include "game/ui/pages/page_utility.h"
#include "game/views/play/custom_play_game_view.h"
#include "support/home_game.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// From the home into a level and back, by the player's taps.
class WholeLevelTest : public testing::Test {
protected:
    // Dereferences the instance, so it may be used only while a play page exists. AwaitBoard
    // therefore asks for the instance first.
    static PlayPage& Page() { return *PlayPage::Instance(); }
    static CustomPlayGameController& Board() { return *Page().Controller(); }

    void Await(const std::string& popup) {
        game.AwaitPopup(popup);
        game.Wait(1);
    }
    void AwaitBoard() {
        ASSERT_TRUE(game.WaitUntil([] { return PlayPage::Instance() && Page().IsWaitingForPlayer(); }));
        game.Wait(1);
    }
    // Runs the action with that key on the current page. The key must be among the page's actions,
    // as the result of the search is used unchecked.
    void Cheat(const std::string& key) {
        const std::vector<DeveloperAction> actions = Page().DeveloperActions();
        std::ranges::find(actions, key, &DeveloperAction::key)->run();
    }
    // After the action a single move is enough to use up the rest, which brings the offer to
    // continue.
    void RunOutOfMoves() {
        Cheat("0");
        game.Move();
        Await("ContinuePopup");
    }

    program::HomeGame game{17};
};

TEST_F(WholeLevelTest, APlayWonAfterAContinueCostsCoinsAndCountsNoFail) {
    const int coins = Wallet::GetItemCount(ItemId::Coin);
    game.StartLevel();
    RunOutOfMoves();
    game.SaveScreen("level_continue");
    game.Press("PlayOn");
    AwaitBoard();
    EXPECT_EQ(Board().AllowedMove(), 5);
    // Playing on costs 900 coins and gives the five moves checked above.
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins - 900);

    Cheat("M");
    Await("LevelCompletePopup");
    // The win takes the index to 18, while the fails of the level just played are counted under
    // 17.
    EXPECT_EQ(PlayerInfo::HighestClearedLevelIndex(), 18);
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().Shows("Tap to skip"); }));
    game.Wait(1);
    game.SaveScreen("level_bonus_time");
    game.Tap({0, 0});
    Await("ClearPopup");
    game.SaveScreen("level_clear");
    // Read while the page is still there, because Board() goes through it.
    const int reward = Board().ClearReward();
    game.Press("Next");
    game.GoHome();
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Coin), coins - 900 + reward);
    EXPECT_EQ(FailCount::Get(17), 0);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(WholeLevelTest, QuittingAndDecliningEachCountOneFailAndStartBoostersArePaidOnce) {
    Wallet::Gain(ItemId::Bomb, 2);
    // Noted after the gift, so the one bomb that is paid shows as bombs - 1.
    const int bombs = Wallet::GetItemCount(ItemId::Bomb);
    BoosterData::ListUpReadyBooster(BoosterIndex::START_WITH_BOMB_PIECE);
    game.StartLevel();
    EXPECT_THAT(Board().GetTilesByEntityIndex(board::EntityIndex::BOMB_PIECE), testing::SizeIs(1));

    game.Press("Gear");
    game.Wait(0.5);
    game.Press("Quit");
    Await("QuitPopup");
    game.Press("Exit");
    Await("FailPopup");
    game.SaveScreen("level_fail");
    game.Press("Try again");
    AwaitBoard();
    EXPECT_EQ(FailCount::Get(17), 1);
    // The level has been started twice by now, but the bomb was paid for only once.
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Bomb), bombs - 1);

    RunOutOfMoves();
    // Running out of moves isn't a fail yet, as the player can still continue. Going home from the
    // offer declines it and makes the second one.
    EXPECT_EQ(FailCount::Get(17), 1);
    game.GoHome();
    EXPECT_EQ(FailCount::Get(17), 2);
    EXPECT_EQ(PlayerInfo::FailCountInCurrentLevel(), 2);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(WholeLevelTest, ASelectedBoosterIsCancelledForNothingAndPaidWhenItIsAimed) {
    Wallet::Gain(ItemId::Scoop, 2);
    const int scoops = Wallet::GetItemCount(ItemId::Scoop);
    game.StartLevel();
    // Cancels once by the back key and once by a tap beside the board. No popup may be open
    // afterwards: the key must only put the booster away and not ask about quitting as well.
    for (const bool byKey : {true, false}) {
        game.Press("Hammer");
        game.Wait(0.6);
        ASSERT_TRUE(BoosterData::IngameBoosterAbility());
        if (byKey) game.SaveScreen("level_booster");
        byKey ? game.Key("Escape") : game.Tap({0, 400});
        game.Wait(0.1);
        EXPECT_FALSE(BoosterData::IngameBoosterAbility());
        EXPECT_THAT(game.Look().popups, testing::IsEmpty());
    }
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Scoop), scoops);

    // A retry while the tool is in the air leaves nothing of it, and the bar works again.
    for (const bool retries : {true, false}) {
        game.Press("Hammer");
        const board::Tile& tile = *Board().GetBestInteraction()->InputTiles()[0];
        game.Tap(Page().View().GetTileView(tile)->Object().WorldPosition().Flat());
        game.Wait(0.1);
        // The tap has been taken and the tool is on its way, which is the moment the retry has to
        // interrupt.
        EXPECT_TRUE(Board().IsLockedInput());
        if (retries) Cheat("R");
        AwaitBoard();
    }
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Scoop), scoops - 2);
    EXPECT_GT(Board().Score(), 0);
    EXPECT_EQ(Board().UsedMove(), 0);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(WholeLevelTest, ADamagedLevelLeadsHomeAndCostsNothing) {
    Wallet::Gain(ItemId::Bomb, 1);
    const int bombs = Wallet::GetItemCount(ItemId::Bomb);
    BoosterData::ListUpReadyBooster(BoosterIndex::START_WITH_BOMB_PIECE);
    // Goes straight to the page with bytes that are no level, while a booster is chosen that a
    // proper start would have charged.
    PageUtility::StartChange("PlayPage", PlayPageParam{.levelIndex = 17, .levelBytes = "crumbs"});
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().Shows("This level can't be opened."); }));
    game.GoHome();
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Bomb), bombs);
    EXPECT_EQ(FailCount::Get(17), 0);
}

}  // namespace
}  // namespace game
