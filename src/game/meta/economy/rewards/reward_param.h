#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

// What a popup closes with when it has something for the player. Whoever opened it grants the rewards, if it
// names any.
struct RewardParam {
    enum class Type { EventReward, Iap };

    struct AnimRewardParam {
        std::vector<RewardInfo> rewardInfos;
        std::string tillwardWhere;
    };

    explicit RewardParam(Type type) : type(type) {}
    RewardParam(std::vector<RewardInfo> rewards, std::string where, Type type)
        : animRewardParam({std::move(rewards), std::move(where)}), type(type) {}
    RewardParam(const RewardInfo& reward, std::string where, Type type)
        : RewardParam(std::vector{reward}, std::move(where), type) {}

    bool NeedToAnim() const { return animRewardParam.has_value(); }
    bool IsIap() const { return type == Type::Iap; }

    std::optional<AnimRewardParam> animRewardParam;
    Type type;
};

}  // namespace game
