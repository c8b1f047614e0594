/*
 * Prepares many rewards for display: AddRewardDict adds up the counts of equal items, and the
 * other method sorts a list and cuts it into rows whose lengths come from a table.
 */
#include "game/ui/rewards/reward_rows.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace game {

// The place in the list is the priority, so Coin gives 1. An item that isn't listed gives 14 and
// comes after all that are.
static auto DisplayPriority(const RewardInfo& reward) {
    static constexpr std::array<std::string_view, 14> order{
        ItemId::InfiniteHeart,  ItemId::Coin,
        ItemId::Scoop,          ItemId::PastryBag,
        ItemId::RollingPin,     ItemId::MixingBowl,
        ItemId::InfiniteRocket, ItemId::InfiniteFireCracker,
        ItemId::InfiniteBomb,   ItemId::InfiniteRainbow,
        ItemId::Rocket,         ItemId::FireCracker,
        ItemId::Bomb,           ItemId::Rainbow};
    return std::ranges::find(order, reward.itemId) - order.begin();
}

void RewardRows::AddRewardDict(const std::vector<RewardInfo>& rewardInfos, std::vector<RewardInfo>& merged) {
    for (const RewardInfo& reward : rewardInfos) {
        const auto same = std::ranges::find(merged, reward.itemId, &RewardInfo::itemId);
        if (same == merged.end()) {
            merged.push_back(reward);
        } else {
            same->count += reward.count;
        }
    }
}

std::vector<std::vector<RewardInfo>> RewardRows::GetRewardInfosArrayInLastRewardPopup(
    std::vector<RewardInfo> rewardInfos) {
    // By the number of rewards.
    static constexpr int rowSizes[][4] = {{},        {1},       {2},       {3},          {4},
                                          {3, 2},    {3, 3},    {4, 3},    {4, 4},       {4, 3, 2},
                                          {4, 4, 2}, {4, 4, 3}, {4, 4, 4}, {4, 4, 3, 2}, {4, 4, 4, 2}};
    // The table has entries for 0 to 14 rewards. The sizes in each must add up to its index, as 4
    // + 3 + 2 do for nine, or the copying below would miss rewards or run past the end.
    if (rewardInfos.size() >= std::size(rowSizes)) return {};

    // Stable, so unlisted items keep the order they came in.
    std::ranges::stable_sort(rewardInfos, {}, DisplayPriority);
    std::vector<std::vector<RewardInfo>> rows;
    auto next = rewardInfos.begin();
    for (const int size : rowSizes[rewardInfos.size()]) {
        if (size == 0) break;
        rows.emplace_back(next, next + size);
        next += size;
    }
    return rows;
}

}  // namespace game
