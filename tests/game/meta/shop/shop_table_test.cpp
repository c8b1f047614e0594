#include "engine/core/temporary_folder.h"
#include "engine/scene/scene.h"
#include "game/meta/economy/analytics/item_values.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/meta/economy/store/tillward.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/home/main_page.h"
#include "game/meta/shop/views/shop_table_handler.h"
#include "game/meta/shop/views/store_item.h"
#include "game/meta/shop/views/store_item_count.h"
#include "game/ui/status/coin_status.h"
#include "shop_game.h"
#include "ui/page/page_manager.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

ShopTableHandler& TabTable() {
    return *ui::PageManager::CurrentPage<MainPage>()->Object().GetBelow<ShopTableHandler>();
}

TEST(ShopTabTest, APurchaseIsThankedForFliesHomeAndChangesTheList) {
    ShopGame game(3);
    game.SaveScreen("shop_home_icon");
    EXPECT_TRUE(game.Look().Shows("Offer"));
    game.PressAndWait("ShopButton");
    game.SaveScreen("shop_tab");
    EXPECT_THAT(TabTable().ListOfKeys(),
                ElementsAre("beginnerbundle", "yummybundle", "coin1000", "coin5000"));

    SetCoins(123);
    game.Press("$7.99");
    game.AwaitPopup("BuySuccessPopup");
    EXPECT_EQ(StoreSystem::Coin(), 5123);
    EXPECT_TRUE(game.Look().Shows("123"));
    game.Press("Quit");
    ASSERT_TRUE(game.WaitUntil([&] { return game.Look().Shows("5123") && game.Look().popups.empty(); }, 10));
    game.Wait(1);
    EXPECT_TRUE(CoinStatus::AutoUpdate());
    EXPECT_TRUE(game.Look().FindButton("Level 4"));
    EXPECT_FALSE(game.Look().Shows("Offer"));
    EXPECT_TRUE(Tillward::IsRich());
    EXPECT_TRUE(BundleItemManager::GetDidBuyWithinTime("coin5000", 1min));

    game.PressAndWait("ShopButton");
    EXPECT_THAT(TabTable().ListOfKeys(), ElementsAre("yummybundle", "glintbundle", "coin1000", "coin5000"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(ShopTabTest, MoreOffersShowsAllWithFewCellsUntilTheTabIsLeft) {
    ShopGame game(3);
    game.PressAndWait("ShopButton");
    game.PressAndWait("More offers");
    EXPECT_THAT(TabTable().ListOfKeys(),
                ElementsAre("beginnerbundle", "yummybundle", "tastybundle", "creamybundle", "sugarybundle",
                            "deliciousbundle", "coin1000", "coin5000", "coin10000", "coin25000", "coin50000",
                            "coin100000"));
    for (const char* screen : {"shop_full_1", "shop_full_2", "shop_full_3"}) {
        game.Drag({0, -300}, {0, 100});
        game.Wait(1.5);
        game.SaveScreen(screen);
        EXPECT_LE(TabTable().Object().AllBelow<StoreItem>().size(), 8u);
    }
    EXPECT_TRUE(game.Look().Shows("100000"));

    game.PressAndWait("HomeButton");
    game.PressAndWait("ShopButton");
    EXPECT_TRUE(game.Look().Shows("Beginner Bundle"));
    EXPECT_TRUE(game.Look().FindButton("More offers"));
}

TEST(ShopTabTest, AKillAtTheThanksLosesNothing) {
    const engine::TemporaryFolder folder, killed;
    int coins = 0;
    {
        ShopGame game(3, {"--data", folder.Path()});
        coins = StoreSystem::Coin();
        game.PressAndWait("IconBeginnerBundle");
        game.Press("$0.99");
        std::filesystem::copy(folder.Path(), killed.Path(), std::filesystem::copy_options::recursive);
    }
    ShopGame game(3, {"--data", killed.Path()});
    EXPECT_EQ(StoreSystem::Coin(), coins + 2500);
    EXPECT_TRUE(HeartManager::Instance().IsInfiniteHeart());
    EXPECT_EQ(BundleItemManager::Beginner().BuyCount(), 1);
    EXPECT_FALSE(game.Look().Shows("Offer"));
}

TEST(ShopTabTest, NothingIsSoldThatThePhoneCannotStore) {
    const engine::TemporaryFolder folder;
    const std::filesystem::path inTheWay = folder.Path() / "preferences.new";
    ShopGame game(3, {"--data", folder.Path()});
    const int coins = StoreSystem::Coin();
    std::filesystem::create_directories(inTheWay / "full");
    SetCoins(coins + 1);
    Wallet::Save();
    game.Wait(1.5);
    EXPECT_EQ(game.Look().popups, std::vector<std::string>{"Alert"});
    game.PressAndWait("OK");
    game.PressAndWait("IconBeginnerBundle");
    game.PressAndWait("$0.99", 2);
    EXPECT_EQ(StoreSystem::Coin(), coins + 1);
    EXPECT_EQ(game.Look().popups.back(), "Alert");
    game.PressAndWait("OK");

    std::filesystem::remove_all(inTheWay);
    game.PressAndWait("IconBeginnerBundle");
    game.Buy("$0.99");
    EXPECT_EQ(StoreSystem::Coin(), coins + 2501);
}

TEST(ShopTabTest, TheListAndTheIconFollowTheLuckyWindow) {
    ShopGame game(3);
    BundleItemManager::Lucky().SetOpenTimer(ShopGame::Now() + 4s);
    game.PressAndWait("ShopButton");
    EXPECT_EQ(TabTable().ListOfKeys().front(), "beginnerbundle");
    game.Wait(5);
    EXPECT_EQ(TabTable().ListOfKeys().front(), "luckybundle");
    game.SaveScreen("shop_tab_lucky");
    game.PressAndWait("HomeButton");
    EXPECT_TRUE(game.Look().FindButton("LuckyBundleIcon"));
    EXPECT_FALSE(game.Look().FindButton("IconBeginnerBundle"));

    game.PressAndWait("ShopButton");
    game.Away(24 * 3600);
    game.Wait(2);
    EXPECT_EQ(TabTable().ListOfKeys().front(), "beginnerbundle");
}

TEST(ShopPopupTest, UnlimitedLivesCloseTheStoreOfLivesAndCoinsLeadBackToIt) {
    ShopGame game(3);
    HeartManager::Instance().UseHeart(3, "test");
    SetCoins(10);
    ui::PopupManager::Show("HeartStorePopup");
    game.AwaitPopup("HeartStorePopup");
    game.Press("CoinStatus");
    game.AwaitPopup("ShopPopup");
    game.Buy("$7.99");
    EXPECT_TRUE(game.Look().Shows("5010"));
    game.PressAndWait("Close", 1.5);
    EXPECT_TRUE(game.Look().FindButton("Refill"));

    game.Press("CoinStatus");
    game.AwaitPopup("ShopPopup");
    game.PressAndWait("More offers");
    game.Buy("$99.99");
    game.PressAndWait("Close", 1.5);
    EXPECT_THAT(game.Look().popups, IsEmpty());
    EXPECT_FALSE(game.Look().locked);
}

TEST(ShopPopupTest, TheOpenListSellsNothingWhoseTimeIsOver) {
    ShopGame game(3);
    for (const char* window : {"first", "next, with the same cell"}) {
        ShopGame::OpenLuckyWindow(1h);
        ui::PopupManager::Show("ShopPopup");
        game.AwaitPopup("ShopPopup");
        EXPECT_TRUE(game.Offers("$2.99")) << window;
        game.Away(2 * 3600);
        game.Wait(2);
        EXPECT_TRUE(game.Shows("Finished!")) << window;
        EXPECT_FALSE(game.Offers("$2.99")) << window;
        game.SaveScreen("shop_popup_over");
        game.PressAndWait("Close", 1.5);
    }
}

TEST(StoreSystemTest, WhatIsMissingOrEmptyIsNamedAndNotSold) {
    ShopGame game(3);
    std::erase_if(TillwardInstance::Required().ShopItems(),
                  [](const ShopItem& item) { return item.id == "beginnerbundle"; });
    TillwardInstance::Required().GetShopItemByID("coin1000")->rewards.clear();
    StoreData::Initialize();
    EXPECT_EQ(game.Look().warnings, 2);
    game.PressAndWait("ShopButton");
    EXPECT_THAT(TabTable().ListOfKeys(), ElementsAre("yummybundle", "tastybundle", "coin5000", "coin10000"));

    std::optional<bool> heard;
    auto buying = StoreSystem::BuyItem(
        StoreData::FindShopItem("coin1000"), "test", [&](bool isBought) { heard = isBought; },
        GainAnimation::Yes, SuccessPopup::Yes);
    EXPECT_EQ(heard, false);
    EXPECT_FALSE(StoreData::IsRich());

    ui::PopupManager::Show("BundlePopup", std::string("beginnerbundle"));
    game.Wait(2);
    EXPECT_THAT(game.Look().popups, IsEmpty());
}

TEST(StoreSystemTest, AListenerThatFailsCostsNeitherTheGrantNorTheBars) {
    ShopGame game(3);
    SetCoins(1);
    const auto failing = StoreSystem::OnShopItemStatusChanged().Add(
        [](const std::string&) { throw std::runtime_error("a broken listener"); });
    auto buying = StoreSystem::BuyItem(StoreData::FindShopItem("coin1000"), "test", {}, GainAnimation::Yes,
                                       SuccessPopup::No);
    game.Wait(6);
    EXPECT_TRUE(game.Look().Shows("1001"));
    EXPECT_TRUE(CoinStatus::AutoUpdate());
    EXPECT_TRUE(StoreData::IsRich());
}

double WorthPerDollar(const std::string& id) {
    const ShopItem& item = *StoreData::ShopItems().at(id);
    double worth = 0;
    for (const auto& [itemId, count] : item.rewards) {
        const double value =
            std::ranges::find(ItemValues::ValueDictionary(), itemId, &ItemValues::Entry::itemId)->value;
        const bool isTime = RewardInfo::IsInfiniteReadyBooster(itemId);
        worth += value * count / (!isTime ? 1 : count <= 60 ? 60 : 240);
    }
    return worth / item.PriceValue();
}

TEST(StoreDataTest, DearerGivesMoreAndTheBadgesTellTheTruth) {
    const ShopGame game(1);
    for (const auto* entries : {&StoreData::AvailableCoinItems(), &StoreData::DefaultBundleItems()}) {
        for (size_t i = 1; i < entries->size(); ++i) {
            const std::string& id = (*entries)[i]->itemId;
            EXPECT_GT(WorthPerDollar(id), WorthPerDollar((*entries)[i - 1]->itemId)) << id;
        }
    }
    for (const auto& [id, info] : StoreData::ShopItemInfos()) {
        const auto* const bundle = dynamic_cast<const StoreBundleInfo*>(info);
        if (bundle && bundle->bonusPercent > 0)
            EXPECT_NEAR(100 - 100 / WorthPerDollar(id), bundle->bonusPercent, 2) << id;
    }
}

TEST(StoreItemCountTest, MinutesReadAsHoursAndMinutes) {
    for (const auto& [minutes, text] : {std::pair(90, "1h 30m"), {45, "45m"}, {120, "2h"}, {0, "0h"}})
        EXPECT_EQ(StoreItemCount::GetInfinityTime(minutes), text);
}

}  // namespace
}  // namespace game
