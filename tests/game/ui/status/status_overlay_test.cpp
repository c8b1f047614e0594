/*
 * Checks the bars for lives and coins: what they write, on which layer they lie and whether they
 * take taps, while popups, flying rewards and page changes borrow them. The wallet changes at
 * once, but a bar may lag behind until an icon lands, so many tests compare the two at set
 * moments. Bars, popups and auto update are shared state, and most tests end in ExpectAtRest,
 * which demands that whoever borrowed them gave them back. Time is driven by the game, so waits
 * and countdowns can be worked out exactly enough to match.
 */
#include "game/ui/status/status_overlay.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/coin_status_mediator.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/status/heart_status.h"
#include "game/ui/status/inventory_popup.h"
#include "resources/pool/pool.h"
#include "support/driven_game.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;
using ui::PopupManager;

// Empty while it is hidden.
std::string TextOf(const StatusBar& bar, std::string_view label) {
    SceneObject& object = *bar.Object().FindBelow(label);
    return object.IsActive() ? object.Get<TextLabel>()->Text() : "";
}
std::string CoinText() {
    return TextOf(*CoinStatus::Instance(), "Count");
}
std::string HeartText(std::string_view label = "Count") {
    return TextOf(*HeartStatus::Instance(), label);
}
std::string WalletCoins() {
    return std::to_string(Wallet::GetItemCount(ItemId::Coin));
}

// "Tool 0 plus taps"
std::string StateOf(const StatusBar& bar) {
    if (!bar.Object().IsActive()) return "hidden";
    return bar.DrawRoot().SortingLayer() + " " + std::to_string(bar.DrawRoot().SortingOrder()) +
           (bar.Object().FindBelow("Plus")->IsActive() ? " plus" : "") +
           (bar.WillInteractButton() ? " taps" : "");
}
std::vector<std::string> BarStates() {
    return {StateOf(*HeartStatus::Instance()), StateOf(*CoinStatus::Instance())};
}

class StatusOverlayTest : public testing::Test {
protected:
    StatusOverlayTest() { game.Wait(0.5); }

    void Press(std::string_view label, double seconds = 0.5) {
        game.Press(label);
        game.Wait(seconds);
    }
    // Hands the task to the application's scope, so that it goes on while the test itself moves
    // game time forward.
    static void Run(Task<> task) { foundation::ApplicationScope().Run(std::move(task)); }
    // The state that borrowers must restore: no popup, no lock, both bars following the wallet,
    // and the coin bar back on the page's layer with its plus.
    void ExpectAtRest() {
        EXPECT_THAT(game.Look().popups, IsEmpty());
        EXPECT_FALSE(game.Look().locked);
        EXPECT_TRUE(CoinStatus::AutoUpdate());
        EXPECT_TRUE(HeartStatus::AutoUpdate());
        // Finds a bar whose auto update is on again but which still shows an old number.
        EXPECT_EQ(CoinText(), WalletCoins());
        EXPECT_EQ(StateOf(*CoinStatus::Instance()), "Tool 0 plus taps");
    }

    program::DrivenGame game{{"--gallery", "Bars"}};
    // By the testers' panel.
    const std::vector<SceneObject*> usedAtRest = resources::Pool::GetUsingItems();
};

TEST_F(StatusOverlayTest, EachNumberChangesOnlyWhenItsIconLands) {
    const std::string before = CoinText();
    Press("Bundle", 0.8);
    // The wallet has the coins already while the bar must still show the old number.
    EXPECT_NE(WalletCoins(), before);
    EXPECT_EQ(CoinText(), before);
    game.Key("Escape");
    game.Wait(1.1);
    EXPECT_EQ(CoinText(), WalletCoins());
    // The coins have landed by now but the heart has not, so the heart bar keeps its count for
    // another half second. Then the count gives way to an hour's time.
    EXPECT_EQ(HeartText(), "5");
    game.Wait(0.5);
    EXPECT_EQ(HeartText(), "");
    EXPECT_THAT(HeartText("Time"), MatchesRegex("59:5."));
    EXPECT_TRUE(game.Look().Shows("landed: 0, shop: 0"));
    game.Wait(0.7);
    // Several flights share the lock; it has to last until the last of them is done.
    EXPECT_TRUE(game.Look().locked) << "the flights that have ended must not open the screen";
    game.Wait(1.5);
    ExpectAtRest();
    Press("CoinStatus");
    EXPECT_TRUE(game.Look().Shows("landed: 9, shop: 1"));
    // Nine landings must leave the pool with exactly the items in use from before.
    EXPECT_EQ(resources::Pool::GetUsingItems(), usedAtRest);
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST_F(StatusOverlayTest, PopupsGiveTheBarsBackAsTheyWere) {
    Press("Use a life");
    const auto onPage = BarStates();
    EXPECT_THAT(onPage, ElementsAre("Tool 0 plus taps", "Tool 0 plus taps"));
    Press("Popups");
    const auto onFirst = BarStates();
    // The bars move from the page's layer to the popup's; here just the coin bar takes taps.
    EXPECT_THAT(onFirst, ElementsAre("Popup -3999", "Popup -3999 plus taps"));
    Press("More");
    const auto onSecond = BarStates();
    // The coin bar follows the second popup, 1000 higher at -2999, while the heart bar stays where
    // the first one put it.
    EXPECT_THAT(onSecond, ElementsAre("Popup -3999", "Popup -2999"));
    game.SaveScreen("bars_on_popups");
    Press("More");
    // As when a swipe ends under them, and when bought coins have landed.
    StatusOverlay::ShopOnShopTab(false);
    CoinStatus::EnableAutoUpdate();
    // The third popup changes neither bar, and the two calls above must not pull them out from
    // under the popups either.
    EXPECT_EQ(BarStates(), onSecond);
    // Three popups are open, so three closings undo them one by one: the states come back in the
    // reverse order.
    for (const auto& expected : {onSecond, onFirst, onPage}) {
        game.Key("Escape");
        game.Wait(0.5);
        EXPECT_EQ(BarStates(), expected);
    }
}

TEST_F(StatusOverlayTest, APopupOpensTheOverlayForItselfAndClosesItAgain) {
    ui::OverlayManager::Close(StatusOverlay::Name);
    // Gained while the overlay is closed, so the bar has to read the wallet afresh when the popup
    // opens it.
    Wallet::Gain(ItemId::Coin, 7);
    PopupManager::Show("BarsPopup1", 1);
    game.Wait(0.5);
    EXPECT_THAT(BarStates(), ElementsAre("hidden", "Popup -3999"));
    EXPECT_EQ(CoinText(), WalletCoins());
    PopupManager::Close();
    EXPECT_FALSE(ui::OverlayManager::IsActive(StatusOverlay::Name));
}

TEST_F(StatusOverlayTest, APopupThatOutlivesThePageLeavesNoLayerBehind) {
    Press("Popups");
    // Closes in the wrong order on purpose: the overlay goes first, then the popup that had
    // borrowed its bars. Shown again, the bars must not still lie on the popup's layer.
    ui::OverlayManager::Close(StatusOverlay::Name);
    PopupManager::Close();
    game.Wait(0.5);
    StatusOverlay::ShowUpFromMainPage(nullptr, &HeartManager::Instance());
    ExpectAtRest();
}

TEST_F(StatusOverlayTest, TheCoinBarReachesThePageOfTheMoment) {
    struct Page : Component, ICoinStatusMediator {
        void GoToShopTab() override { ++taps; }
        int taps = 0;
    };
    // The second visit shows that a new page takes the place of the destroyed one.
    for (int visit = 0; visit < 2; ++visit) {
        auto& page = game.Running().Scene().Root().AddChild("Page").Add<Page>();
        StatusOverlay::ShowUpFromMainPage(&page, &HeartManager::Instance());
        Press("CoinStatus");
        EXPECT_EQ(page.taps, 1);
        page.Object().Destroy();
        game.Wait(0.1);
        // The page is gone, so there is nothing to count; the tap must simply get by without it.
        Press("CoinStatus");
    }
}

TEST_F(StatusOverlayTest, TheHeartBarCountsDownAndGainsOneLifeAtZero) {
    EXPECT_EQ(HeartText("Full"), "Full");
    Press("Use a life");
    Press("Use a life", 2);
    EXPECT_EQ(HeartText(), "3");
    // Each dot matches one character, so the patterns leave ten seconds of play.
    EXPECT_THAT(HeartText("Time"), MatchesRegex("29:5."));
    // A life takes 30 minutes. The two presses used about 2.5 s, this skips 29:50 and the wait
    // takes 1.1 s, which leaves about 6 s: still three lives. The 9 s after that cross zero and
    // bring the fourth.
    game.Away(29 * 60 + 50);
    game.Wait(1.1);
    EXPECT_EQ(HeartText(), "3");
    EXPECT_THAT(HeartText("Time"), MatchesRegex("00:0."));
    game.Wait(9);
    EXPECT_EQ(HeartText(), "4");
    game.Away(30 * 60);
    game.Wait(1.1);
    EXPECT_EQ(Wallet::GetItemCount(ItemId::Heart), 5);
    EXPECT_EQ(HeartText("Full"), "Full");
    EXPECT_EQ(HeartText("Time"), "");

    // Given in minutes: 90 less the two seconds waited reads 01:29:58. Two more days go in front
    // of the time and don't restart it.
    HeartManager::Instance().AddInfiniteHeartTime(90);
    game.Wait(2);
    EXPECT_THAT(HeartText("Time"), MatchesRegex("01:29:5."));
    Press("Two days", 3);
    EXPECT_THAT(HeartText("Time"), MatchesRegex("2D 01:29:5."));
    game.SaveScreen("bars_unlimited");
}

TEST_F(StatusOverlayTest, AHeartForTheInboxGoesBackToItsPoolWithOrWithoutTheButton) {
    Press("Mail lives", 2);
    EXPECT_TRUE(game.Look().Shows("3"));
    EXPECT_EQ(game.Look().warnings, 0);
    // Without a listener under this key the flight has no button to go to. The lives must still
    // arrive, 3 + 3 = 6, at the cost of one warning.
    GainItemHelper::ReleaseFromListener(GainItemHelper::InboxKey);
    Press("Mail lives", 2);
    EXPECT_TRUE(game.Look().Shows("6"));
    EXPECT_EQ(game.Look().warnings, 1);
    EXPECT_EQ(resources::Pool::GetUsingItems(), usedAtRest);
    ExpectAtRest();
}

TEST_F(StatusOverlayTest, TheGainPopupLetsGoOfTheBarsHoweverItEnds) {
    // Ways for the popup to end badly: an empty list, a wrong parameter, being closed in mid
    // flight, and a second request on top of the first with a picture that doesn't exist.
    const std::vector<std::function<void()>> troubles{
        [] { Run(IapRewardPopup::Show(std::vector<RewardInfo>())); },
        [] { PopupManager::Show(IapRewardPopup::Name, "no list"); },
        [this] {
            Run(IapRewardPopup::Show({RewardInfo::Coin(1), RewardInfo::Bomb(1)}));
            game.Wait(1.3);
            PopupManager::CloseAllImmediate();
        },
        [] {
            Run(IapRewardPopup::Show({RewardInfo::Coin(1), RewardInfo::Coin(2), RewardInfo::Bomb(1)}));
            Run(IapRewardPopup::Show(RewardInfo(RewardType::COUNT, "cake", 1, "no_such_cake")));
        },
    };
    for (const auto& trouble : troubles) {
        // Sets the bars as a giver of rewards would. As the gained coin isn't shown yet,
        // ExpectAtRest passes only if the popup itself turned the update on again.
        StatusOverlay::DisableAutoUpdate();
        Wallet::Gain(ItemId::Coin, 1);
        trouble();
        game.Wait(5);
        ExpectAtRest();
    }
    EXPECT_EQ(game.Look().warnings, 1) << "of the cake's picture";
}

TEST_F(StatusOverlayTest, AFlightThatFailsIsReportedAndLeavesNothingHeld) {
    struct BrokenButton : GainButton {
        BrokenButton() : GainButton(GainItemHelper::PlayButtonKey) {}
        void GainItem(const RewardInfo&) override {}
        // Throws when the flight asks where to land, which is after the reward and the lock are
        // already taken.
        Vec3 GetDestPos() const override { throw std::runtime_error("nowhere"); }
    };
    // Frees the key first, so that the broken button added next is the one found under it.
    GainItemHelper::ReleaseFromListener(GainItemHelper::PlayButtonKey);
    game.Running().Scene().Root().AddChild("Broken").Add<BrokenButton>();
    Press("Bundle", 4);
    EXPECT_EQ(game.Look().warnings, 1);
    ExpectAtRest();
}

TEST_F(StatusOverlayTest, FlightsFreeTheScreenWhenTheBarsAreDestroyed) {
    Press("Bundle", 1.3);
    HeartStatus::Instance()->ParentOverlay()->Object().Destroy();
    // ExpectAtRest can't be used here, as it reads the bars that were just destroyed. The lock and
    // the popups are what is left to check.
    game.Wait(5);
    EXPECT_FALSE(game.Look().locked);
    EXPECT_THAT(game.Look().popups, IsEmpty());
}

TEST_F(StatusOverlayTest, DeferredCoinsFlyOnceAndACountUpThatWasCutShortBlocksNoOther) {
    CoinStatus::DisableAutoUpdate();
    Wallet::Gain(ItemId::Coin, 50);
    // Cut short at once; a count that still took itself for running would keep the coming one from
    // reaching the wallet's number.
    CoinStatus::Instance()->UpdateCountTextTween(3).Kill();
    IapRewardPopup::AddCoinRewardCache(RewardInfo::Coin(20));
    // The popup shows "+50": the two cached amounts are neither added to 70 nor shown one after
    // the other.
    IapRewardPopup::AddCoinRewardCache(RewardInfo::Coin(50));
    Run(IapRewardPopup::ShowCachedCoinReward());
    game.Wait(0.5);
    EXPECT_TRUE(game.Look().Shows("+50"));
    game.Wait(1.15);
    EXPECT_FALSE(CoinStatus::AutoUpdate());
    // Auto update is still off, so this number can only come from the flight's own count.
    EXPECT_EQ(CoinText(), WalletCoins());
    game.Wait(1);
    EXPECT_EQ(CoinStatus::Instance()->Object().LocalScale().x, 1);
    // The cache was used up by the first call, so this one must open nothing: the state is checked
    // without any wait.
    Run(IapRewardPopup::ShowCachedCoinReward());
    ExpectAtRest();
}

TEST_F(StatusOverlayTest, OnTheShopTabAndOutOfSightTheBarsTakeNoTaps) {
    Press("Use a life");
    Press("Shop tab");
    EXPECT_THAT(BarStates(), ElementsAre("Tool 0", "Tool 0"));
    Press("Home tab");
    EXPECT_THAT(BarStates(), ElementsAre("Tool 0 plus taps", "Tool 0 plus taps"));
    // No time passes before Hide, so it has to win over a showing that has barely begun.
    Press("Show", 0);
    Press("Hide");
    EXPECT_FALSE(game.Look().FindButton("CoinStatus"));
    Press("Show");
    EXPECT_TRUE(game.Look().FindButton("CoinStatus"));
}

TEST_F(StatusOverlayTest, APopupMakesRoomForTheInboxAndComesBackUnlessThatLeadsAway) {
    using CloseParam = HeartStatus::CloseParam;
    // Stands in for the inbox with a copy of the gallery's first popup; just the name and the
    // answer on closing matter here.
    game.Running().Scene().Assets().templates.Add("InboxPopup", R"({"template": "BarsPopup0"})");
    Press("Popups");
    int returns = 0;
    StatusOverlay::ShowUpOnPopup(HeartStatusParam(true, true, true, [&] { ++returns; }));
    for (const CloseParam answer : {CloseParam::None, CloseParam::GoToTeamTab}) {
        Run(HeartStatus::Instance()->ShowInboxPopup());
        game.Wait(1);
        EXPECT_THAT(game.Look().popups, ElementsAre("BarsPopup0", "InboxPopup"));
        PopupManager::Close(answer);
        game.Wait(1);
        // The same 1 holds for both passes: None calls back and raises returns from 0 to 1, while
        // GoToTeamTab leads away and must not add a second call.
        EXPECT_EQ(returns, 1);
    }
    StatusOverlay::ShowDownUnderPopup();
    ExpectAtRest();
}

TEST_F(StatusOverlayTest, TheInventoryShowsProgressAndBoosters) {
    PlayerInfo::SetHighestClearedLevelIndex(3);
    for (int level = 1; level <= 3; ++level)
        StarCount::Set(level, 4 - level);
    // Tops up whatever the player starts with to 47, a number that the popup would hardly show by
    // chance.
    const int missing = 47 - Wallet::GetItemCount(ItemId::Bomb);
    game.Running().Scene().Root().GetBelow<InventoryPopupButton>()->GainItem(RewardInfo::Bomb(missing));
    Press("InventoryButton");
    EXPECT_THAT(game.Look().texts, testing::IsSupersetOf({"Inventory", "3", "6", "47"}));
    game.SaveScreen("inventory");
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(StatusOverlayInALevelTest, TheHeartBarTakesTapsOnlyWhileLivesAreMissing) {
    program::DrivenGame game({"--level", "1"});
    StatusOverlay::ShowUpFromMainPage(nullptr, &HeartManager::Instance());
    ui::OverlayManager::Close(StatusOverlay::Name);
    PopupManager::Show("QuitPopup");
    StatusOverlay::ShowUpOnPopup(SelectStatus::HeartStatus);
    // Lives are full in a new game, so the bar is shown without plus or taps.
    EXPECT_THAT(BarStates(), ElementsAre("Popup -3999", "hidden"));
    StatusOverlay::ShowDownUnderPopup();
    // The home's next popup would hand this back to the bar.
    EXPECT_TRUE(HeartStatus::Instance()->StatusParam().willInteract);
    // One missing life is enough for the same call to bring the plus and the taps.
    HeartManager::Instance().UseHeart(1, "test");
    StatusOverlay::ShowUpOnPopup(SelectStatus::HeartStatus);
    EXPECT_THAT(BarStates(), ElementsAre("Popup -3999 plus taps", "hidden"));
}

TEST(StatusOverlayShapesTest, TheBarsKeepInsideTheSafeArea) {
    const std::pair<std::string, float> shapes[] = {{"720x1280", 1}, {"1080x2400", 0.83f}, {"1536x2048", 1}};
    for (const auto& [size, scale] : shapes) {
        // Each shape gets a game of its own, as the size is fixed by the arguments at the start.
        program::DrivenGame game({"--gallery", "Bars", "--size", size, "--notch"});
        game.Wait(0.5);
        game.Press("Bundle");
        game.Wait(1.5);
        game.SaveScreen("bars_" + size);
        const Rect safe = game.Running().Scene().Screen().Safe();
        SceneObject& content = *HeartStatus::Instance()->Object().FindBelow("Content");
        // The area in world units, after scaling, so it can be held against the safe area
        // directly.
        const Rect bar = content.Rect()->WorldArea();
        EXPECT_EQ(content.LocalScale().x, scale) << size;
        EXPECT_GT(bar.x, safe.x) << size;
        EXPECT_LT(bar.Top(), safe.Top()) << size;
    }
}

TEST_F(StatusOverlayTest, AMediatorLeadsTheCoinBarToTabsWhileTheyExist) {
    struct Tabs : Component, IMainCoinStatusListener {
        void GoToShopTab() override { ++taps; }
        int taps = 0;
    };
    auto& tabs = game.Running().Scene().Root().AddChild("Tabs").Add<Tabs>();
    CoinStatusMediator mediator(&tabs);
    mediator.GoToShopTab();
    EXPECT_EQ(tabs.taps, 1);
    tabs.Object().Destroy();
    game.Wait(0.1);
    // The mediator outlives the tabs here; its listener must read as null then and not point at
    // the destroyed object.
    EXPECT_FALSE(mediator.listener.Get());
}

}  // namespace
}  // namespace game
