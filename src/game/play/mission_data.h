#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace game {

// One step of a timed event: how much is to be collected, and what that brings.
struct MissionData {
    // The number beside its picture. Several rewards are shown as one gift.
    int GetRewardCount() const { return rewardInfos.size() >= 2 ? 1 : rewardInfos.at(0).count; }

    int count = 0;
    std::vector<RewardInfo> rewardInfos;
};

}  // namespace game
