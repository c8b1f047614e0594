#include "engine/core/encoding/crypto.h"
#include "game/meta/economy/wallet/store_crypto_utility.h"
#include "platform/profile/profile.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using WalletTest = EconomyTest;
using testing::ElementsAre;

TEST_F(WalletTest, KeepsWhatWasSavedOverAKillAndShowsNoCount) {
    EXPECT_EQ(Count("coin"), 1000);
    EXPECT_EQ(TimesLogged("corrupted"), 0);
    Wallet::Gain("coin", 234567, "shop");
    ASSERT_TRUE(Wallet::Save());
    const std::string first = stored->GetString("wallet_inventory");
    Wallet::Save();
    EXPECT_NE(stored->GetString("wallet_inventory"), first);
    Wallet::Gain("coin", 1, "unsaved");
    Kill();
    EXPECT_EQ(Count("coin"), 235567);

    const std::string bytes = engine::FromBase64(first).value();
    EXPECT_EQ(bytes.find("235567"), bytes.npos);
    EXPECT_THAT(
        engine::AesDecrypt(bytes.substr(16), engine::Sha256(platform::Profile::VID()), bytes.substr(0, 16))
            .value(),
        testing::StartsWith(R"(["coin",235567,"heart",0,)"));
}

TEST_F(WalletTest, IsSavedWhenThePlayerLeaves) {
    Wallet::Gain("item_scoop", 2);
    StayAway(std::chrono::seconds(1));
    Kill();
    EXPECT_EQ(Count("item_scoop"), 2);
}

TEST_F(WalletTest, ReadsThePlainListOfAnEarlierBuild) {
    StartWith("wallet_inventory", R"( ["coin",12,"gone",3,"heart",-1])");
    EXPECT_EQ(Count("coin"), 12);
    EXPECT_TRUE(Wallet::Get("heart")->IsInfinite());
    EXPECT_EQ(Wallet::Get("gone"), nullptr);
    EXPECT_FALSE(stored->HasKey("wallet_inventory_damaged_1"));
}

TEST_F(WalletTest, SetsAsideWhatItCannotReadAndKeepsTheRest) {
    const std::string iv(16, 'v');
    const struct {
        std::string text;
        int coins, scoops;
    } cases[] = {
        {engine::ToBase64(iv + engine::AesEncrypt(R"(["coin",5])", engine::Sha256("another device"), iv)),
         1000, 0},
        {"AAAA", 1000, 0},
        {R"(["coin",5,"item_sc)", 1000, 0},
        {R"(["coin",99999999999,"item_scoop",4])", 1000, 4},
        {R"([7,7,"coin",5,"item_scoop"])", 5, 0},
    };
    int number = 0;
    for (const auto& [text, coins, scoops] : cases) {
        SCOPED_TRACE(text);
        StartWith("wallet_inventory", text);
        Kill();
        Wallet::Save();
        Kill();
        EXPECT_EQ(Count("coin"), coins);
        EXPECT_EQ(Count("item_scoop"), scoops);
        EXPECT_EQ(stored->GetString("wallet_inventory_damaged_" + std::to_string(++number)), text);
    }
}

TEST_F(WalletTest, NoAmountMakesACountInfinite) {
    Wallet::Gain("coin", -5000);
    EXPECT_FALSE(Wallet::Use("coin", -5));
    EXPECT_EQ(Count("coin"), 1000);
    Wallet::Gain("coin", infiniteCount);
    EXPECT_FALSE(Wallet::Get("coin")->IsInfinite());
    EXPECT_EQ(Count("coin"), infiniteCount - 1);
}

TEST_F(WalletTest, TellsEachChangeAndOutlivesAListenerThatFails) {
    std::vector<int> heard;
    const auto listening = Wallet::ItemChangedCallback().Add([&](const InventoryItem&, int count, ItemCount) {
        heard.push_back(count);
        throw std::runtime_error("a broken label");
    });
    EXPECT_TRUE(Wallet::Use("coin", 1100));
    EXPECT_FALSE(Wallet::Use("coin", 1));
    Wallet::Gain("coin", 7);
    EXPECT_EQ(Count("coin"), 7);
    EXPECT_THAT(heard, ElementsAre(-1100, 7));
}

TEST_F(WalletTest, SellsAndRefundsWhatIsOwnedForGood) {
    Catalogue().InventoryItems().push_back({.id = "no_ads"});
    ShopItem offer;
    offer.rewards = {{"no_ads", 1}, {"item_scoop", -1}, {"coin", 50}};
    const InventoryItem* const coins = Wallet::Get("coin");
    EXPECT_TRUE(offer.IsSellable());

    Wallet::Gain(offer, "iap");
    EXPECT_FALSE(offer.IsSellable());
    EXPECT_TRUE(Wallet::HasNonConsumable());
    EXPECT_TRUE(Wallet::Use("item_scoop", 9));
    EXPECT_EQ(Count("item_scoop"), -1);

    Wallet::Refund(offer);
    EXPECT_TRUE(offer.IsSellable());
    EXPECT_EQ(Count("item_scoop"), 0);
    EXPECT_EQ(coins->count, 1000);
}

}  // namespace
}  // namespace game
