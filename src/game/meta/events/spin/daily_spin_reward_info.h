#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace game {

// One slot of a wheel.
struct DailySpinRewardInfo {
    enum class Kind {
        Plain,
        DailySpinJackpot,    // a bundle, which is part of the wheel's picture
        DailySpinCostReward  // gives back what the spin has cost
    };

    bool IsJackpot() const { return kind == Kind::DailySpinJackpot; }
    void SetRewardInfo(int cost) { rewardInfos = {RewardInfo::Coin(cost)}; }

    std::vector<RewardInfo> rewardInfos;
    int probability = 0;  // its weight in the draw
    Kind kind = Kind::Plain;
};

}  // namespace game
