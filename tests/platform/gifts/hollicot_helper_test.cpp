#include "platform/gifts/hollicot_helper.h"

#include "backend/services/gift_service.h"
#include "support/account_fixture.h"

#include <nlohmann/json.hpp>

namespace platform::hollicot {
namespace {

using GiftFlow = DefaultReceiveItemsResult;

struct NotingWallet final : IGiftWallet {
    bool GainShopItem(const std::string& id, int times, const std::string& where) override {
        Gain(id, times, where);
        return true;
    }
    void Gain(const std::string& id, int count, const std::string&) override {
        notes += fmt::format("{} {}, ", count, id);
    }
    void Save() override { notes += "saved"; }

    std::string notes;
};

class HollicotHelperTest : public AccountTest {
protected:
    HollicotHelperTest() {
        StartPlatform();
        StartAccount();
        gifts.Send("player-1", {"coin", 500, "inventory", "Sorry", "For the outage"});
    }

    engine::Task<GiftFlow> Show() {
        auto showing = HollicotHelper::ShowDefaultReceiveItemsPopup(wallet);
        loop.RunFor(1);
        return showing;
    }
    GiftFlow Confirm() {
        auto showing = Show();
        EXPECT_TRUE(phone.screens.Press("OK"));
        return Await(std::move(showing));
    }

    backend::GiftService& gifts = servers.Get<backend::GiftService>();
    std::shared_ptr<NotingWallet> wallet = std::make_shared<NotingWallet>();
};

TEST_F(HollicotHelperTest, WhatIsConfirmedIsGivenOnceEvenToTwoFlowsAtATime) {
    gifts.Send("player-1", {"bundle", 2'000'000'000, "shop"});
    gifts.Send("player-1", {"bundle", 1, "Shop"});
    gifts.Send("player-2", {"coin", 1});
    auto declined = Show();
    EXPECT_EQ(phone.screens.Top()->title, "Sorry");
    EXPECT_THAT(phone.screens.Top()->message,
                testing::StartsWith("For the outage\n- [inventory] coin : 500\n- ["));
    phone.screens.PressBack();
    EXPECT_EQ(Await(std::move(declined)), GiftFlow::UserCancelled);

    auto first = HollicotHelper::ShowDefaultReceiveItemsPopup(wallet);
    auto second = Show();
    phone.screens.Press("OK");
    EXPECT_EQ(Await(std::move(first)), GiftFlow::Success);
    EXPECT_EQ(Await(std::move(second)), GiftFlow::Empty);
    EXPECT_EQ(wallet->notes, "500 coin, 1000 bundle, saved");
    EXPECT_EQ(Await(Show()), GiftFlow::Empty);
}

TEST_F(HollicotHelperTest, AClaimWhoseReplyIsLostIsPaidOnceAtTheNextCall) {
    servers.SetFault("hollicot", {.cut = true, .path = "/ReceiveMultipleItems"});
    EXPECT_EQ(Confirm(), GiftFlow::ReceiveItemFail);
    EXPECT_EQ(wallet->notes, "");
    servers.ClearFaults();
    for (int call = 0; call < 2; ++call)
        EXPECT_EQ(Await(Show()), GiftFlow::Empty);
    EXPECT_EQ(wallet->notes, "500 coin, saved");
}

TEST_F(HollicotHelperTest, WhatAnotherPhoneHasClaimedMeanwhileIsNotPaidHereToo) {
    auto showing = Show();
    gifts.State()["player-1"].clear();
    gifts.SaveState();
    phone.screens.Press("OK");
    EXPECT_EQ(Await(std::move(showing)), GiftFlow::ReceiveItemFail);
    EXPECT_EQ(Await(Show()), GiftFlow::Empty);
    EXPECT_EQ(wallet->notes, "");

    gifts.Send("player-1", {"coin", 100});
    servers.SetFault("hollicot", {.down = true, .path = "/ReceiveMultipleItems"});
    EXPECT_EQ(Confirm(), GiftFlow::ReceiveItemFail);
    servers.ClearFaults();
    gifts.State()["player-1"].back()["claimedBy"] = "the other phone's session";
    gifts.SaveState();
    EXPECT_EQ(Await(Show()), GiftFlow::Empty);
    EXPECT_EQ(wallet->notes, "");
}

TEST_F(HollicotHelperTest, OnlyASuccessCountsAsAClaim) {
    for (backend::Fault fault :
         {backend::Fault{.down = true}, {.status = 200, .body = "{}"}, {.status = 500}}) {
        fault.path = "/ReceiveMultipleItems";
        servers.SetFault("hollicot", fault);
        EXPECT_EQ(Confirm(), GiftFlow::ReceiveItemFail);
    }
    EXPECT_EQ(wallet->notes, "");
    const ItemInfo item = Await(HollicotHelper::LoadItems()).value().at(0);
    EXPECT_TRUE(Await(HollicotHelper::ReceiveItem(item)));
    EXPECT_FALSE(Await(HollicotHelper::ReceiveItem(item)));
}

TEST_F(HollicotHelperTest, ABadListOrARefusedTokenShowsNothing) {
    for (const char* const body : {"{}", R"({"result": "failure", "items": []})",
                                   R"({"result": "success", "items": [{"itemCount": 5000000000}]})"}) {
        servers.SetFault("hollicot", {.body = body});
        EXPECT_EQ(Await(Show()), GiftFlow::LoadItemFail) << body;
    }
    servers.ClearFaults();
    accounts.ExpireTokens("player-1");
    EXPECT_EQ(Await(Show()), GiftFlow::LoadItemFail);
    EXPECT_EQ(OstraneHelper::CurrentState(), LoginState::SessionExpired);
}

}  // namespace
}  // namespace platform::hollicot
