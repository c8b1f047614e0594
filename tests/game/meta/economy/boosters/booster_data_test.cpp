/*
 * Checks how boosters are given, spent, selected and unlocked, with counts kept in the Wallet and
 * unlimited minutes in timers of BoosterData. Several tests call Kill before they look again, so
 * that what they find has come through a restart. HammerButton stands in for a booster button and
 * shows that changes of the Wallet and of the selection reach it.
 */
#include "game/meta/economy/boosters/booster_data.h"

#include "board/abilities/rearranging/shuffle_abilities.h"
#include "game/board/progress/level_counts.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_handler.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/economy/gifts/custom_hollicot_helper.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/ui/widgets/theme.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using enum BoosterType;

class BoosterTest : public EconomyTest {
protected:
    // Rounding to the nearest minute absorbs the moments that pass in the test, which would
    // otherwise turn 40 into 39.
    static auto BombMinutes() {
        return std::chrono::round<std::chrono::minutes>(BoosterData::GetInfiniteBoosterTimer(BOMB)->Span())
            .count();
    }
};

struct HammerButton final : BoosterHandler {
    HammerButton() { boosterType = HAMMER; }
    void UpdateBoosterStatus() override { shown = boosterItem->count; }
    void UpdateBoosterSelection() override { isSelected = BoosterData::IsAbilityUsing(HAMMER); }
    void OnClickBooster() override {}

    // -1 is no possible count, so it tells a button that was not updated yet from one that shows
    // zero.
    int shown = -1;
    bool isSelected = false;
};

TEST_F(BoosterTest, UnlimitedMinutesCountOnceWhicheverWayTheyCome) {
    ShopItem offer;
    offer.rewards = {{"infinity_bomb", 30}};
    const std::function<void()> ways[] = {
        [] { RewardManager::GiveReward(TillwardStatus::EARN, RewardInfo::InfiniteBomb(30), "event"); },
        [] {
            CustomHollicotHelper::HandleItemInfo(
                {.type = "inventory", .itemId = "infinity_bomb", .itemCount = 30});
        },
        [&] { RewardManager::WalletGainAllRewardFrom(offer, "iap"); }};
    for (const auto& give : ways) {
        // Each way starts from 10 minutes and adds 30. Counting the gift both as an item and as
        // time would make 70, and so would counting it again when the Wallet is reloaded.
        BoosterData::ResetAllInfiniteBooster();
        BoosterData::AddInfiniteBoosterTime(BOMB, 10);
        give();
        EXPECT_EQ(BombMinutes(), 40);
        Kill();
        Wallet::LoadFromJson(Wallet::ToJson());
        EXPECT_EQ(BombMinutes(), 40);
    }
    EXPECT_EQ(Count("infinity_bomb"), 30);
}

TEST_F(BoosterTest, AnUnlimitedBoosterCostsNothingUntilItsTimeIsUp) {
    RewardManager::GiveRewards(TillwardStatus::EARN, {RewardInfo::Rocket(2), RewardInfo::InfiniteRocket(60)},
                               "event");
    // At 59 of 60 minutes a rocket costs nothing. One minute later the time is up, so the next use
    // takes one of the two and leaves one.
    StayAway(59min);
    BoosterData::ConsumeBooster(BoosterIndex::DOUBLE_FLYER);
    EXPECT_EQ(BoosterData::GetReadyBoosterId(BoosterIndex::DOUBLE_FLYER), "infinity_rocket");

    StayAway(1min);
    BoosterData::ConsumeBooster(BoosterIndex::DOUBLE_FLYER);
    BoosterData::ConsumeBooster(BoosterIndex::START_WITH_LINE_AND_BOMB_PIECE);
    Kill();
    EXPECT_EQ(Count("booster_rocket"), 1);
    EXPECT_FALSE(BoosterData::IsBoosterUsable(ROCKET, 2));
    EXPECT_TRUE(BoosterData::IsBoosterUsable(ROCKET, 3));
    EXPECT_FALSE(BoosterData::IsBoosterUsable(BOMB, 30));
}

TEST_F(BoosterTest, AButtonFollowsItsItemAndMayGoBeforeItsRow) {
    auto& button = scene.Root().AddChild("Hammer").Add<HammerButton>();
    Wallet::Gain("item_scoop", 1);
    EXPECT_EQ(button.shown, -1);
    // Before this call the button does not follow the Wallet. Afterwards it does, and the second
    // scoop makes 2.
    button.InitBooster(9, Zone::PlayPage, {});
    Wallet::Gain("item_scoop", 1);
    EXPECT_EQ(button.shown, 2);
    BoosterData::SelectAbility(HAMMER);
    EXPECT_TRUE(button.isSelected);

    button.Object().Destroy();
    loop.RunFrame();
    EXPECT_EQ(BoosterData::GetBoosterButton(HAMMER), nullptr);
    // No check follows, as the point is that neither call reaches the destroyed button.
    BoosterData::SelectAbility(HAMMER);
    Wallet::Gain("item_scoop", 1);
}

TEST_F(BoosterTest, TheSelectionGoesByTheCataloguesOwnAbility) {
    // Deselecting goes by identity: this second shuffle ability is not the selected one, so
    // passing it changes nothing, while NONE clears the selection.
    const board::ShuffleAllAbility twin(false);
    BoosterData::SelectAbility(SHUFFLE);
    BoosterData::SelectAbility(BOMB);
    BoosterData::DeselectAbility(HAMMER);
    BoosterData::DeselectAbility(&twin);
    EXPECT_EQ(BoosterData::GetIngameBoosterTypeFromSelectedAbilities(), SHUFFLE);
    BoosterData::DeselectAbility(NONE);
    EXPECT_EQ(BoosterData::GetIngameBoosterTypeFromSelectedAbilities(), NONE);
}

TEST_F(BoosterTest, AFirstGiftIsGivenOnceWhateverKillsTheGame) {
    // A second gift in the other run would make 6 scoops instead of 3.
    for (int run = 0; run < 2; ++run) {
        BoosterData::CheckAndGiveFirstIngameBooster(BoosterUnlockManager::GetFreeUnlockBoosterType(8));
        BoosterData::CheckAndGiveFirstIngameBooster(BoosterUnlockManager::GetFreeUnlockBoosterType(9));
        Kill();
        EXPECT_EQ(Count("item_scoop"), 3);
    }
    EXPECT_TRUE(stored->HasKey("hasIngameBoosterFirstGet_HAMMER"));
}

TEST_F(BoosterTest, APurchaseUnlocksBoostersAndMovesTheTutorial) {
    EXPECT_FALSE(BoosterData::IsReadyBoosterTutorialTime(5));
    EXPECT_TRUE(BoosterData::IsReadyBoosterTutorialTime(6));
    // The bomb comes with the purchase and so is unlocked at 0 already, while the rocket, which
    // was not bought, stays locked at 5.
    BoosterData::CheckUnlockBoosters({RewardInfo::Coin(5), RewardInfo::InfiniteBomb(5)});
    EXPECT_TRUE(BoosterData::IsReadyBoosterUnlock(0, BOMB));
    EXPECT_FALSE(BoosterData::IsReadyBoosterUnlock(5, ROCKET));
    EXPECT_TRUE(BoosterData::IsTutorialTimeButAlreadyBoosterGet(0));
    BoosterData::AddInfiniteBoosterTime(BOMB, 5);
    EXPECT_FALSE(BoosterData::IsReadyBoosterTutorialTime(5));
    EXPECT_TRUE(BoosterData::IsReadyBoosterTutorialTime(6));
}

TEST_F(BoosterTest, APlayerWhoIsStuckGetsOneFreeBoosterARun) {
    FailCount::Set(20, 2);
    FailCount::Set(21, 2);
    EXPECT_FALSE(BoosterData::CanGiveFreeBooster(20));
    EXPECT_TRUE(BoosterData::CanGiveFreeBooster(21));
    // A fixed seed makes the draws repeatable, and 40 of them have to reach each row at least
    // once. A draw adds one item and one ready entry, so the two counts must agree.
    engine::Random random(1);
    for (int draw = 0; draw < 40; ++draw)
        BoosterData::GiveRandomFreeBooster("fail", Earned::ByAd, random);
    EXPECT_FALSE(BoosterData::CanGiveFreeBooster(21));
    for (const ReadyBoosterInfo& row : BoosterData::ReadyBoosterInfoValues()) {
        EXPECT_GT(Count(row.inventoryItemId), 0);
        EXPECT_EQ(
            std::ranges::count(BoosterData::ReadyBoosters(), BoosterData::GetBoosterIndex(row.boosterType)),
            Count(row.inventoryItemId));
    }
}

}  // namespace
}  // namespace game
