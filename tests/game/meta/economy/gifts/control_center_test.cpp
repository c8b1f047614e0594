/*
 * Sends messages through the operator's service, pushes and links, and checks which alerts appear
 * and what is paid after the answer. A return to the game fetches the operator's messages, Alert
 * reads the one on screen, and Answer(true) confirms and pays it while Answer(false) only closes
 * it. Many tests end with a restart or a repeat, because a gift must be paid once however often it
 * arrives.
 */
#include "game/meta/economy/gifts/control_center.h"

#include "backend/services/control_center_service.h"
#include "engine/core/build_kind.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/startup/start_road.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using platform::Profile;

class ControlCenterTest : public EconomyTest {
protected:
    backend::ControlCenterService& Operator() { return servers.Get<backend::ControlCenterService>(); }
    void ComeBack() { StayAway(std::chrono::minutes(1)); }
    void Push(std::map<std::string, std::string> data) {
        // Calls the callback directly in place of a real push. The frame after it gives the game
        // the chance to show the alert.
        platform::FirebaseInitializer::OnMessageReceived().Call({"", "", std::move(data)});
        loop.RunFrame();
    }
};

TEST_F(ControlCenterTest, AMessageComesUntilItIsConfirmedAndIsGivenOnce) {
    Operator().SetUserLevel(Profile::IAP_WHALE);
    Operator().LeaveMessage({"Sorry", "100% für dich + mehr", "glintbundle", 2, "shop"});
    ComeBack();
    EXPECT_TRUE(Profile::IsIapWhale());
    EXPECT_EQ(Alert(), "Sorry: 100% für dich + mehr\nGlint Bundle x 2");
    // A refusal pays nothing and does not use the message up, so the next return shows it again.
    Answer(false);
    EXPECT_EQ(Alert(), "");
    EXPECT_EQ(Count("coin"), 1000);

    ComeBack();
    Answer(true);
    Kill();
    EXPECT_EQ(Alert(), "");
    // One bundle holds 2000 coins and one bomb, so two make 1000 + 2 * 2000 = 5000 coins and 2
    // bombs.
    EXPECT_EQ(Count("coin"), 5000);
    EXPECT_EQ(Count("booster_bomb"), 2);
}

// The phone's marks are from before, but he goes on with the game that has the goods.
TEST_F(ControlCenterTest, AMessageIsNotGivenAgainAfterTheBackupOfAPhone) {
    Operator().LeaveMessage({"Sorry", "", "booster_bomb", 3});
    ComeBack();
    Answer(true);
    EXPECT_EQ(Count("booster_bomb"), 3);
    for (const std::string& key : engine::Preferences::Current().Keys()) {
        if (key.starts_with("ControlCenter_")) engine::Preferences::Current().DeleteKey(key);
    }
    // The message still lies with the operator. No alert now means that the mark of its use does
    // not rest on the deleted keys alone.
    ComeBack();
    EXPECT_EQ(Alert(), "");
}

TEST_F(ControlCenterTest, EachOfSeveralMessagesComesAndAFailedFetchIsRepeated) {
    Operator().LeaveMessage({"Sorry", "First", "coin", 10});
    Operator().LeaveMessage({"Sorry", "Second", "coin", 20});
    // Only the first fetch fails. The player does not leave again, so the messages below must come
    // from a repeat that the game makes by itself within the wait.
    servers.SetFault("controlcenter", {.status = 500, .times = 1});
    ComeBack();
    loop.RunFor(6);
    for (const char* alert : {"Sorry: First\nCoins x 10", "Sorry: Second\nCoins x 20"}) {
        EXPECT_EQ(Alert(), alert);
        Answer(true);
        loop.RunFor(1);
    }
    EXPECT_EQ(Count("coin"), 1030);
}

TEST_F(ControlCenterTest, AsksNothingOfflineNorFromGermany) {
    // The start of the game has already asked once. The count must stay at 1 through the offline
    // return, the restart and the return in Germany.
    const size_t asked = servers.Requests("controlcenter").size();
    EXPECT_EQ(asked, 1);
    phone.device.SetOnline(false);
    ComeBack();
    phone.device.SetOnline(true);
    phone.device.facts.country = "DE";
    Kill();
    ComeBack();
    EXPECT_EQ(servers.Requests("controlcenter").size(), asked);
}

TEST_F(ControlCenterTest, AWrongReplyChangesNothingAndTheNextFetchWorks) {
    Operator().LeaveMessage({"News", "Hello"});
    servers.SetFault("controlcenter", {.body = "<html>"});
    ComeBack();
    // A level that is text instead of a number makes the parser refuse the reply, and the user
    // level keeps its default.
    EXPECT_FALSE(ControlCenter::ParseControlCenterInfo(R"({"userLv":"high"})"));
    EXPECT_EQ(Profile::UserLv(), Profile::DEFAULT_USER_LV);
    servers.ClearFaults();
    ComeBack();
    EXPECT_EQ(Alert(), "News: Hello");
}

TEST_F(ControlCenterTest, APushCanNeitherOverwriteTheWalletNorBeGivenTwice) {
    // The idx equals the key under which the wallet is stored. If it were used as a storage key
    // unchanged, marking the message as used would overwrite the wallet. The item gamemoney is
    // shown and paid as coin.
    const std::map<std::string, std::string> gift{{"idx", "wallet_inventory"},
                                                  {"title", "Gift"},
                                                  {"desc", ""},
                                                  {"item", "gamemoney"},
                                                  {"amount", "50"}};
    Push(gift);
    EXPECT_EQ(Alert(), "Gift: coin x 50");
    Answer(true);
    Kill();
    // The same idx after a restart: the push is known and shows nothing.
    Push(gift);
    EXPECT_EQ(Alert(), "");
    EXPECT_EQ(Count("coin"), 1050);

    // These pushes carry no idx, so equal ones count as separate gifts. -2000 and 0 pay nothing
    // and 7 is paid twice: 1050 + 14 = 1064.
    for (const char* amount : {"-2000", "0", "7", "7"}) {
        Push({{"title", "Gift"}, {"desc", ""}, {"item", "coin"}, {"amount", amount}});
        Answer(true);
    }
    EXPECT_EQ(Count("coin"), 1064);
}

TEST_F(ControlCenterTest, APackageItemGivesItsShopItem) {
    Catalogue().InventoryItems().push_back({.id = "coin1000_pkg"});
    // coin1000_pkg leads to the shop item coin1000, which is given three times: 1000 + 3 * 1000 =
    // 4000. The amount arrives as text.
    ControlCenter::UseMessage({.idx = "m7", .item = "coin1000_pkg", .amount = "3"});
    EXPECT_EQ(Count("coin"), 4000);
}

TEST_F(ControlCenterTest, LivesWaitInTheInboxAndMinutesRun) {
    const int lives = Count("heart");
    ControlCenter::UseMessage({.idx = "m8", .item = "heart", .amount = "10"});
    ControlCenter::UseMessage({.idx = "m9", .item = "infinity_bomb", .amount = "60"});
    Kill();
    // The ten lives become ten mails and leave the wallet's count alone, whereas the 60 minutes
    // start to run as a timer.
    EXPECT_EQ(Count("heart"), lives);
    EXPECT_EQ(InboxSystem::MailCount(), 10);
    EXPECT_TRUE(BoosterData::IsInfiniteBoosterWithTimer(BoosterType::BOMB));
}

TEST_F(ControlCenterTest, AGiftWaitsUntilTheCloudsCopyCannotTakeItAway) {
    SetStartRoad(StartRoad::Player);
    const std::map<std::string, std::string> notice{{"title", "News"}, {"desc", "Hello"}};
    std::map<std::string, std::string> gift = notice;
    gift.insert({{"item", "coin"}, {"amount", "5"}});
    // On this road the gift is held back without an alert, but a notice that pays nothing may pass
    // it. The change to Direct releases the gift within one frame.
    Push(gift);
    EXPECT_EQ(Alert(), "");
    Push(notice);
    EXPECT_EQ(Alert(), "News: Hello");
    Answer(true);
    SetStartRoad(StartRoad::Direct);
    loop.RunFrame();
    EXPECT_EQ(Alert(), "News: Hello\nCoins x 5");
}

TEST_F(ControlCenterTest, OnlyTestersTakeALevelFromALink) {
    const platform::DeepLinkParams link{{"UserLv", "16384"}};
    ControlCenter::OnDeepLink("", link);
    EXPECT_FALSE(Profile::IsIapWhale());
    engine::SetBuildKind(engine::BuildKind::Tester);
    ControlCenter::OnDeepLink("", link);
    // Put back before the check, because the build kind is global and would stay set for the tests
    // that follow.
    engine::SetBuildKind(engine::BuildKind::Player);
    EXPECT_TRUE(Profile::IsIapWhale());
}

}  // namespace
}  // namespace game
