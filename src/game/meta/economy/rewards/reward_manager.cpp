/*
 * Credits rewards to the player and turns shop packages into reward lists. GiveReward and
 * GiveRewards end in Grant, which credits and logs one reward without saving, so a list costs one
 * save after its last reward. The animated forms freeze the status bars, grant, and only then let
 * the popup play. The WalletGain methods bypass Grant, and with it its heart mail, its log and its
 * turn into time.
 */
#include "game/meta/economy/rewards/reward_manager.h"

#include "engine/core/preferences.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/startup/newest_game.h"
#include "game/ui/rewards/iap_reward_popup.h"

namespace game {
namespace {

bool CanAnimateItemId(const std::string& id) {
    return id == ItemId::Coin || id == ItemId::InfiniteHeart || id == ItemId::ChangeLollipop ||
           RewardInfo::IsReadyBooster(id) || RewardInfo::IsIngameBooster(id);
}

RewardInfo RewardOf(const ShopItem::Package& package, bool isTime) {
    return {isTime ? RewardType::TIME : RewardType::COUNT, package.itemId, package.count};
}

// Saves nothing itself, so Wallet::Save has to follow it. An ETC reward is neither credited nor
// logged.
void Grant(TillwardStatus status, const RewardInfo& reward, const std::string& where) {
    if (reward.type == RewardType::ETC) return;
    if (reward.itemId == ItemId::Heart) {
        InboxSystem::AddHeartMail(reward.count, where);
    } else {
        Wallet::Gain(reward.itemId, reward.count, where);
    }
    LogHelper::SendInventoryLog(reward.itemId, reward.count, where, status);
    // Lives turn their minutes into time by themselves.
    if (reward.type == RewardType::TIME && reward.itemId != ItemId::InfiniteHeart)
        BoosterData::TurnGainIntoTime(reward.itemId, reward.count);
}

}  // namespace

void RewardManager::GiveReward(TillwardStatus status, const RewardInfo& reward, const std::string& where,
                               RewardSave save) {
    // With Later neither the batch nor Wallet::Save runs here, so several calls can share one save
    // by the caller.
    save == RewardSave::Now ? GiveRewards(status, {reward}, where) : Grant(status, reward, where);
}

void RewardManager::GiveReward(TillwardStatus status, const std::string& itemId, int count,
                               const std::string& where, RewardType type, RewardSave save) {
    GiveReward(status, RewardInfo(type, itemId, count), where, save);
}

void RewardManager::GiveRewards(TillwardStatus status, const std::vector<RewardInfo>& rewards,
                                const std::string& where) {
    // Lives to the end of the function, so it covers Wallet::Save too.
    const engine::Preferences::Batch oneWrite;
    for (const RewardInfo& reward : rewards)
        Grant(status, reward, where);
    Wallet::Save();
}

engine::Task<> RewardManager::GiveRewardsAndShowAnim(TillwardStatus status, std::vector<RewardInfo> rewards,
                                                     std::string where) {
    // Must come before the grant, or the bars would follow the wallet to the new totals before
    // anything flies. It stays in the coroutine's frame until the popup is done.
    const FrozenBars frozen;
    GiveRewards(status, rewards, where);
    co_await IapRewardPopup::Show(rewards);
}

engine::Task<> RewardManager::GiveRewardsAndShowAnim(RewardParam rewardParam) {
    if (!rewardParam.NeedToAnim()) co_return;
    co_await NewestGame::AwaitBeforeGift();
    const auto& [rewards, where] = *rewardParam.animRewardParam;
    // Declared outside the block so that it can be awaited after the batch has closed. The call
    // below grants at once and returns at its first wait, so the batch holds the settling and the
    // gift together, but not the whole animation.
    engine::Task<> flight;
    {
        const engine::Preferences::Batch oneWrite;
        OwedRewards::Settle(where, rewards);
        flight = GiveRewardsAndShowAnim(rewardParam.IsIap() ? TillwardStatus::EARN_IAP : TillwardStatus::EARN,
                                        rewards, where);
    }
    co_await flight;
}

void RewardManager::WalletGainAllRewardFrom(const ShopItem& shopItem, const std::string& where) {
    const engine::Preferences::Batch oneWrite;
    for (const ShopItem::Package& package : shopItem.rewards)
        Wallet::Gain(package.itemId, package.count, where);
    Wallet::Save();
}

void RewardManager::WalletGainRewardFrom(const RewardInfo& reward, const std::string& where) {
    const engine::Preferences::Batch oneWrite;
    Wallet::Gain(reward.itemId, reward.count, where);
    Wallet::Save();
}

std::vector<RewardInfo> RewardManager::ShopItemToRewardInfos(const ShopItem& shopItem) {
    std::vector<RewardInfo> rewards;
    for (const ShopItem::Package& package : shopItem.rewards)
        rewards.push_back(RewardOf(package, package.itemId == ItemId::InfiniteHeart));
    return rewards;
}

std::vector<RewardInfo> RewardManager::CreateRewardInfosFromShopItemRewards(
    const std::vector<ShopItem::Package>& packages) {
    std::vector<RewardInfo> rewards;
    for (const ShopItem::Package& package : packages) {
        // Time is told by the text "infinity" anywhere in the id, where ShopItemToRewardInfos
        // compares with InfiniteHeart alone. A package with such an id and a count of 30 becomes a
        // TIME reward of 30.
        if (CanAnimateItemId(package.itemId))
            rewards.push_back(RewardOf(package, package.itemId.find("infinity") != std::string::npos));
    }
    return rewards;
}

}  // namespace game
