/*
 * Checks the price a player sees and what a purchase leaves behind. Prices come from the phone's
 * store, else from the last one saved, else from the catalogue. GrantPurchase feeds the wallet,
 * the purchase totals, the player record and the action event, and the tests read each of these
 * after it.
 */
#include "game/meta/economy/store/tillward.h"
#include "platform/account/ostrane_helper.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/core/platform.h"
#include "platform/player_record/pivrel_helper.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using namespace std::chrono_literals;

class StoreTest : public EconomyTest {
protected:
    static std::string ShownPrice() { return Catalogue().GetShopItemByID("coin1000")->GetPriceString(); }
};

TEST_F(StoreTest, ShowsThePricesOfThePhonesCountry) {
    // The cases differ in the place of the sign, the decimal mark, the lack of decimals and a
    // currency shown by its code.
    const std::pair<const char*, const char*> cases[] = {
        {"US", "$1.99"}, {"DE", "1,99 €"}, {"KR", "₩3000"}, {"SE", "SEK 21,50"}};
    for (const auto& [country, price] : cases) {
        phone.device.facts.country = country;
        // The country is changed first, since the store's prices are fetched anew at the start.
        Kill();
        EXPECT_EQ(ShownPrice(), price);
    }
}

TEST_F(StoreTest, ShowsAPriceToTheCent) {
    const engine::Task<bool> connecting = phone.store.Connect({{"coin1000", 2.49}});
    loop.RunFor(1);
    EXPECT_TRUE(Tillward::UpdateServerPrices());
    EXPECT_EQ(ShownPrice(), "$2.49");
}

TEST_F(StoreTest, ShowsTheLastKnownPriceUntilTheStoreAnswers) {
    phone.device.facts.country = "KR";
    phone.store.SetFault(engine::PhoneFault::Error);
    Kill();
    // The store fails, so the dollar price saved at the first start is shown although the phone is
    // now in Korea.
    EXPECT_EQ(ShownPrice(), "$1.99");

    stored->DeleteKey("QORVI_SISP_coin1000");
    stored->Save();
    phone.store.SetFault(engine::PhoneFault::None);
    phone.store.SetDelay(5);
    phone.device.SetOnline(false);
    Kill();
    phone.device.SetOnline(true);
    loop.RunFor(3);
    // With the saved price deleted the catalogue's own is left, which the space after the sign
    // tells apart from the saved $1.99. The store needs 5, so after 3 it has not answered and
    // after 3 + 4 = 7 it has.
    EXPECT_EQ(ShownPrice(), "$ 1.99");
    loop.RunFor(4);
    EXPECT_EQ(ShownPrice(), "₩3000");
}

TEST_F(StoreTest, AProductWithoutAShopItemEndsTheUpdate) {
    // The last item of the catalogue is the piggybank, as the log line below shows. Its product is
    // still in the store, so the update ends with false.
    Catalogue().ShopItems().pop_back();
    EXPECT_FALSE(Tillward::UpdateServerPrices());
    EXPECT_EQ(TimesLogged("the product piggybank has no shop item"), 1);
}

TEST_F(StoreTest, FindsChildrenAndThePartsOfAnAction) {
    ShopItem* const action = Catalogue().GetShopItemByID("coin5000");
    action->parentId = "coin1000";
    EXPECT_EQ(action->GetActionTarget(), "buy");
    action->type = ItemType::Action2Item;
    // The product id of an action has three parts: the button before the @, then the target and
    // the method with a dot between them. Without an @ the target is empty.
    action->productId = "Watch@Ads.Show";
    EXPECT_THAT(Catalogue().GetChildProductIDs("coin1000").value(), testing::ElementsAre("Watch@Ads.Show"));
    EXPECT_EQ(action->GetBuyButtonName() + action->GetActionTarget() + action->GetActionMethod(),
              "WatchAdsShow");
    action->productId = "Watch";
    EXPECT_EQ(action->GetActionTarget(), "");

    // Only items bought with money stop being sold. The action costs none and stays.
    Tillward::DisableCashPurchase();
    EXPECT_TRUE(action->IsSellable());
    EXPECT_FALSE(Catalogue().GetShopItemByID("coin1000")->IsSellable());
}

TEST_F(StoreTest, OpensTheGamesPage) {
    Tillward::OpenStore();
    EXPECT_THAT(phone.links.TakeCalls(), testing::Contains("OpenUrl market://details?id=com.example.blast"));
}

TEST_F(StoreTest, APurchaseReachesThePlayerRecord) {
    using platform::pivrel::PivrelHelper;
    Await(platform::OstraneHelper::InitAsync());
    // Account and record must both be ready before the purchase, and the loop then runs so that
    // the record can be sent.
    PivrelHelper::SetIsReady(true);
    const ShopItem& offer = *Catalogue().GetShopItemByID("glintbundle");
    Tillward::GrantPurchase(offer);
    loop.RunFor(1);
    const platform::pivrel::PivrelData record = Await(PivrelHelper::GetData()).value();
    EXPECT_EQ(record.lastPurchaseItem, "glintbundle");
    EXPECT_FLOAT_EQ(record.purchaseSum, offer.PriceValue());
}

TEST_F(StoreTest, PurchasesAddUpInTheirActionEvent) {
    platform::RegisterActionEvents();
    ShopItem offer = *Catalogue().GetShopItemByID("glintbundle");
    // The event adds up in hundredths: 0.99 gives 99, a price that is no number adds nothing, and
    // 2.5 adds 250 to make 349.
    for (const auto& [price, hundredths] : {std::pair{"0.99", 99}, {"free", 99}, {"2.5", 349}}) {
        offer.price = price;
        Tillward::GrantPurchase(offer);
        EXPECT_EQ(platform::ActionEventManager::GetActionEvent("AEO_PURCHASE")->Value(), hundredths) << price;
    }
}

TEST_F(StoreTest, APurchaseIsGrantedCountedAndDated) {
    EXPECT_FALSE(Tillward::IsRich());
    ShopItem offer = *Catalogue().GetShopItemByID("glintbundle");
    Tillward::GrantPurchase(offer);
    time.Advance(23h);
    offer.price = "2.5";
    Tillward::GrantPurchase(offer);
    Kill();
    EXPECT_EQ(Count("coin"), 5000);
    EXPECT_EQ(platform::Platform::TotalPurchaseCount(), 2);
    EXPECT_EQ(platform::Platform::TotalPurchaseAmount(), 7);
    EXPECT_TRUE(Tillward::IsRich());

    // 23 + 1 hours after the first purchase but only one after the second, so the day counts from
    // the first. The answer changes only with the next start.
    time.Advance(1h);
    EXPECT_FALSE(Tillward::IsRichOver24Hours());
    Kill();
    EXPECT_TRUE(Tillward::IsRichOver24Hours());
}

}  // namespace
}  // namespace game
