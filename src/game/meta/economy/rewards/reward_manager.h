#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/meta/economy/rewards/tillward_status.h"
#include "game/meta/economy/store/shop_item.h"

#include <string>
#include <vector>

namespace game {

// Later: the caller saves the wallet.
enum class RewardSave { Now, Later };

// Hands rewards to the player: lives to the inbox, minutes to their timers, all else to the wallet. What one
// call grants is stored in one write; open a Preferences::Batch around it to add the mark that it was given.
class RewardManager {
public:
    static void GiveReward(TillwardStatus status, const RewardInfo& reward, const std::string& where,
                           RewardSave save = RewardSave::Now);
    static void GiveReward(TillwardStatus status, const std::string& itemId, int count,
                           const std::string& where, RewardType type, RewardSave save = RewardSave::Now);
    static void GiveRewards(TillwardStatus status, const std::vector<RewardInfo>& rewards,
                            const std::string& where);
    // All is granted and saved within the call; the task ends when the rewards have flown to their places.
    static engine::Task<> GiveRewardsAndShowAnim(TillwardStatus status, std::vector<RewardInfo> rewards,
                                                 std::string where);
    // What a popup was closed with, or is still owed. He may have left meanwhile, so it waits for his newest
    // game.
    static engine::Task<> GiveRewardsAndShowAnim(RewardParam rewardParam);

    // Straight into the wallet, lives too.
    static void WalletGainAllRewardFrom(const ShopItem& shopItem, const std::string& where);
    static void WalletGainRewardFrom(const RewardInfo& reward, const std::string& where);

    // One for each package. Only unlimited lives count as time.
    static std::vector<RewardInfo> ShopItemToRewardInfos(const ShopItem& shopItem);
    // Those that the reward popup can let fly.
    static std::vector<RewardInfo> CreateRewardInfosFromShopItemRewards(
        const std::vector<ShopItem::Package>& packages);
};

}  // namespace game
