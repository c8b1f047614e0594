#include "engine/core/temporary_folder.h"
#include "game/meta/shop/offers/black_friday_bundle.h"
#include "game/meta/shop/offers/user_bundle_data_converter.h"
#include "game/meta/shop/video/video_show_fail_handle_guide.h"
#include "game/meta/sync/records/player_records.h"
#include "shop_game.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using Manager = BundleItemManager;

TEST(OffersTest, TheLuckyWindowComesBackAWeekAfterItWasFoundClosedUntilThePlayerPays) {
    struct Start {
        const char* date;
        bool pays, isOpen, hasWindow;
    };
    const Start starts[] = {
        {"2027-01-01T12:00:00", false, false, true},  {"2027-01-08T11:50:00", false, false, true},
        {"2027-01-08T12:10:00", false, true, true},   {"2027-01-12T12:00:00", false, false, true},
        {"2027-01-16T13:00:00", false, false, true},  {"2027-01-19T13:00:00", true, true, true},
        {"2027-01-20T13:00:00", false, false, false},
    };
    const engine::TemporaryFolder folder;
    for (const Start& start : starts) {
        const ShopGame game(3, {"--data", folder.Path(), "--date", start.date});
        if (start.pays) StoreData::SetIsRich(true);
        EXPECT_EQ(Manager::IsAvailableOf("luckybundle"), start.isOpen) << start.date;
        EXPECT_EQ(Manager::GetTimer("luckybundle") != nullptr, start.hasWindow) << start.date;
        EXPECT_EQ(Manager::IsAvailableOf("beginnerbundle"), !start.isOpen && start.hasWindow) << start.date;
    }
}

TEST(OffersTest, AClockFarAheadDoesNotPutOffTheLuckyWindow) {
    const engine::TemporaryFolder folder;
    const std::string data = folder.Path();
    ShopGame(3, {"--data", data, "--date", "2027-01-01T12:00:00"}).Reboot();
    {
        const ShopGame wrong(
            3, {"--data", data, "--date", "2027-01-02T12:00:00", "--device-clock", "+300d", "--offline"});
        EXPECT_FALSE(Manager::IsAvailableOf("luckybundle"));
    }
    {
        const ShopGame right(3, {"--data", data, "--date", "2027-01-08T12:10:00"});
        EXPECT_TRUE(Manager::IsAvailableOf("luckybundle"));
        // As an earlier version has left it.
        Manager::Lucky().SetOpenTimer(ShopGame::Now() + 300 * 24h);
    }
    const ShopGame later(3, {"--data", data, "--date", "2027-01-09T12:00:00"});
    EXPECT_FALSE(Manager::IsAvailableOf("luckybundle"));
    EXPECT_LT(Manager::GetTimer("luckybundle")->Span(), 9 * 24h);
}

TEST(OffersTest, WhichDontGiveUpBundleIsDue) {
    using enum BundleDataModel_DGU::Type;
    struct Case {
        bool wasBought;
        engine::TimeSpan ago;
        int coins;
        BundleDataModel_DGU::Type due;
    };
    const ShopGame game(8);
    EXPECT_EQ(Manager::GetDontGiveUpBundleType(), NONE);
    PlayerInfo::SetHighestClearedLevelIndex(9);
    EXPECT_EQ(Manager::GetDontGiveUpBundleType(), DGU1);

    for (const Case& last : {Case{false, 14min, 0, NONE},
                             {false, 16min, 5000, DGU1},
                             {true, 14min, 0, NONE},
                             {true, 2h, 899, DGU2},
                             {true, 2h, 900, NONE},
                             {true, 181min, 900, DGU2},
                             {true, -300 * 24h, 900, DGU2}}) {
        Manager::SetAsEverShown("dontgiveup1", last.wasBought);
        Manager::DontGiveUp().SetLastDGUShowTime(Manager::DontGiveUp().LastDGUShowTime() - last.ago);
        SetCoins(last.coins);
        EXPECT_EQ(Manager::GetDontGiveUpBundleType(), last.due) << last.ago / 1min << " " << last.coins;
    }
}

TEST(OffersTest, AFailedHardLevelBringsItsPopupHomeOnce) {
    ShopGame game(beforeHardLevel);
    Manager::DontGiveUp().OnClose(false);
    game.LoseLevel(program::DuePopups::Keep);
    EXPECT_TRUE(game.Look().Shows("Hard Level Bundle"));
    game.PressAndWait("Close");
    game.Settle();

    game.Away(3600);
    Manager::HardLevel().SetFail();
    EXPECT_FALSE(Manager::IsPopupShowtime("hardlevelbundle"));
    EXPECT_FALSE(Manager::IsPopupShowtime("superhardlevelbundle"));
    EXPECT_TRUE(Manager::HardLevel().CanShowBanner());
}

TEST(OffersTest, ABundleFromItsIconFliesAndIsFollowedByTheOfferToSignIn) {
    ShopGame game(21);
    SetCoins(1);
    game.PressAndWait("IconBeginnerBundle");
    game.Buy("$0.99");
    game.AwaitPopup("SignInPopup");
    EXPECT_THAT(game.Look().popups, testing::SizeIs(1));
    EXPECT_TRUE(game.Look().Shows("2501"));
    EXPECT_EQ(game.Look().warnings, 0);
}

TEST(OffersTest, TheOpenPopupSellsNothingOnceItsTimeIsOver) {
    ShopGame game(10);
    ShopGame::OpenLuckyWindow(1h);
    ui::PopupManager::Show("BundlePopup", std::string(BundleId::Lucky));
    game.AwaitPopup("BundlePopup");
    EXPECT_TRUE(game.Offers("$2.99"));
    game.Away(2 * 3600);
    game.Wait(2);
    game.SaveScreen("offer_over");
    EXPECT_TRUE(game.Shows("Finished!"));
    EXPECT_FALSE(game.Offers("$2.99"));
    game.PressAndWait("Close");
}

TEST(OffersTest, AnotherDeviceTakesOverWhatWasBoughtAndWhenTheWindowEnds) {
    platform::imprinta::DataObjects cloud;
    engine::DateTime windowEnd;
    {
        ShopGame first(beforeHardLevel);
        ShopGame::OpenLuckyWindow();
        windowEnd = Manager::GetTimer("luckybundle")->DestTime();
        // Leaving the game moves the start of every timer.
        first.Away(60);
        Manager::OnPurchaseSuccess("beginnerbundle");
        Manager::SetAsEverShown("hardlevelbundle", true);
        Manager::SetAsEverShown("dontgiveup1", true);
        cloud[UserBundleData::Kind] = UserBundleDataConverter().LoadFromClient(0);
        const auto progress = std::make_shared<UserPlayData>();
        progress->highestClearedLevelIndex = beforeHardLevel;
        cloud[UserPlayData::Kind] = progress;
    }
    const ShopGame second(2);
    UserBundleDataConverter converter;
    converter.ClearDataBeforeSaveToClient(cloud);
    converter.SaveToClient(*cloud.at(UserBundleData::Kind));
    PlayerInfo::SetHighestClearedLevelIndex(beforeHardLevel);

    EXPECT_EQ(Manager::GetTimer("luckybundle")->DestTime(), windowEnd);
    EXPECT_FALSE(Manager::Beginner().IsPurchasable());
    EXPECT_TRUE(Manager::HardLevel().HasPurchasedThisLevel());
    EXPECT_FALSE(Manager::SuperHardLevel().HasPurchasedThisLevel());
    EXPECT_EQ(Manager::GetDontGiveUpBundleType(), BundleDataModel_DGU::Type::NONE);
}

TEST(SaleTest, IsBoughtOnceAndAtItsEndClosesOnlyItself) {
    {
        ShopGame game(20, {"--date", "2026-11-25T01:00:00"});
        const int coins = StoreSystem::Coin();
        ui::PopupManager::Show("BlackFridayPopup");
        game.Wait(1);
        game.SaveScreen("shop_sale");
        EXPECT_TRUE(game.Look().Shows("1 Day Left"));
        game.Buy("$14.99");
        EXPECT_EQ(StoreSystem::Coin(), coins + 15000);
        EXPECT_FALSE(BlackFridayBundle::Instance().CanBuy());
    }
    ShopGame game(20, {"--date", "2026-11-26T14:00:00"});
    ui::PopupManager::Show("BlackFridayPopup");
    game.Wait(1);
    ui::PopupManager::Show("ComingSoonPopup");
    game.Away(3600);
    game.Wait(4);
    EXPECT_THAT(game.Look().popups, testing::ElementsAre("ComingSoonPopup"));
}

TEST(SerialBundleTest, APurchaseUncoversTheNext) {
    program::DrivenGame game({"--gallery", "Shop"});
    game.Wait(1);
    const int coins = StoreSystem::Coin();
    for (const char* button : {"Serial", "$1.99", "Quit", "$7.99", "Quit"}) {
        game.Press(button);
        game.Wait(1);
    }
    EXPECT_TRUE(game.Look().Shows(std::to_string(coins + 6000)));
    EXPECT_FALSE(game.Look().FindButton("$1.99"));
}

TEST(OffersTest, TwoFailedVideosOfOneZoneAreWorthAmendsOnceADay) {
    using Guide = VideoShowFailHandleGuide;
    using enum platform::promotion::Video::Result;
    ShopGame game(3);
    Guide::RecordVideoShowResult(SHOW_FAILED, "continue");
    Guide::RecordVideoShowResult(SHOW_FAILED, "life");
    Guide::RecordVideoShowResult(USER_CANCELED, "life");
    EXPECT_FALSE(Guide::IsRewardNeed());

    Guide::RecordVideoShowResult(NOT_POSSIBLE_TO_SHOW, "life");
    EXPECT_TRUE(Guide::IsRewardNeed());
    EXPECT_FALSE(Guide::IsVideoButtonEnabled("life"));
    EXPECT_TRUE(Guide::IsVideoButtonEnabled("continue"));
    Guide::RecordAfterFailRewardGranted();
    EXPECT_FALSE(Guide::IsRewardNeed());
    game.Away(24 * 3600);
    EXPECT_TRUE(Guide::IsRewardNeed());

    Guide::RecordVideoShowResult(COMPLETE_SHOW, "continue");
    EXPECT_FALSE(Guide::IsRewardNeed());
    EXPECT_TRUE(Guide::IsVideoButtonEnabled("life"));
}

}  // namespace
}  // namespace game
