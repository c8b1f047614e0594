#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace game {

// One slot of a wheel.
struct DailySpinRewardInfo {
    enum class Kind {
        Plain,
        Jackpot,    // a bundle, which is part of the wheel's picture
        CostReward  // gives back what the spin has cost
    };

    bool IsJackpot() const { return kind == Kind::Jackpot; }

    std::vector<RewardInfo> rewardInfos;
    int probability = 0;  // its weight in the draw
    Kind kind = Kind::Plain;
};

}  // namespace game
