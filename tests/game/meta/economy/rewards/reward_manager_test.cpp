/*
 * Checks that rewards reach the wallet or the inbox once, also across restarts, and that shop
 * packages and item ids turn into the right rewards. Rewards can be owed under a source name
 * first, then settled or paid by GiveAll.
 */
#include "game/meta/economy/rewards/reward_manager.h"

#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "support/economy_fixture.h"

namespace game {
namespace {

using RewardManagerTest = EconomyTest;
using testing::ElementsAre;

TEST_F(RewardManagerTest, WhatWasPaidOutSurvivesAKillAndLivesWaitInTheInbox) {
    RewardManager::GiveReward(TillwardStatus::EARN, RewardInfo::Coin(40), "mainscene");
    Kill();
    // The dummy reward must be passed over without a log entry and must not stop the lives beside
    // it.
    RewardManager::GiveRewards(TillwardStatus::EARN, {RewardInfo::Heart(3), DummyRewardInfo()}, "daily_spin");
    Kill();
    EXPECT_EQ(Count("coin"), 1040);
    EXPECT_EQ(Count("heart"), 0);
    EXPECT_EQ(InboxSystem::MailCount(), 3);
    EXPECT_EQ(TimesLogged("Not Found"), 0);
}

TEST_F(RewardManagerTest, PayingOneClaimLeavesAnEarlierOneOfThatSourceOwed) {
    for (const int coins : {100, 30, 30})
        OwedRewards::Add("rush", {RewardInfo::Coin(coins)});
    // Settles one of the two equal claims, not both. 100 + 30 remain, and the second GiveAll finds
    // nothing left: 1130 coins.
    OwedRewards::Settle("rush", {RewardInfo::Coin(30)});
    OwedRewards::GiveAll();
    OwedRewards::GiveAll();
    EXPECT_EQ(Count("coin"), 1130);
}

TEST_F(RewardManagerTest, TurnsPackagesAndTableRowsIntoRewards) {
    ShopItem offer;
    offer.rewards = {{"heart", 5}, {"infinity_heart", 30}, {"infinity_bomb", 60}, {"gold_ticket", 1}};
    // The plain lives and the ticket are left out here, and only the two timed rewards remain.
    EXPECT_THAT(RewardManager::CreateRewardInfosFromShopItemRewards(offer.rewards),
                ElementsAre(RewardInfo::InfiniteHeart(30), RewardInfo::InfiniteBomb(60)));
    EXPECT_EQ(RewardManager::ShopItemToRewardInfos(offer).at(2).type, RewardType::COUNT);

    // The inbox target makes no difference for coins. An id without a reward gives an empty
    // result, as the last check shows.
    EXPECT_EQ(RewardInfo::RewardInfoById("coin", 50, RewardTarget::Inbox), RewardInfo::Coin(50));
    EXPECT_EQ(RewardInfo::RewardInfoById("infinity_rocket", 60), RewardInfo::InfiniteRocket(60));
    EXPECT_EQ(RewardInfo::RewardInfoById("change_lollipop", 1), std::nullopt);
}

}  // namespace
}  // namespace game
