#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace game {

// For a popup that pays many things at once.
class RewardRows {
public:
    // An item that is there already grows; another is appended.
    static void AddRewardDict(const std::vector<RewardInfo>& rewardInfos, std::vector<RewardInfo>& merged);
    // In their order of display, in up to four rows of up to four. No rows for more than fourteen.
    static std::vector<std::vector<RewardInfo>> GetRewardInfosArrayInLastRewardPopup(
        std::vector<RewardInfo> rewardInfos);
};

}  // namespace game
