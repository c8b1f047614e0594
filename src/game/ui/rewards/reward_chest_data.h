#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace game {

// What a chest popup is opened with. Where a name is empty the popup keeps the sprite of its template.
struct RewardChestData {
    explicit RewardChestData(std::vector<RewardInfo> rewardInfos) : rewardInfos(std::move(rewardInfos)) {}
    RewardChestData(std::string head, std::string body, std::vector<RewardInfo> rewardInfos)
        : RewardChestData(std::move(head), "", std::move(body), std::move(rewardInfos)) {}
    RewardChestData(std::string head, std::string headOpen, std::string body,
                    std::vector<RewardInfo> rewardInfos)
        : headSpriteName(std::move(head)),
          headOpenSpriteName(std::move(headOpen)),
          bodySpriteName(std::move(body)),
          rewardInfos(std::move(rewardInfos)) {}

    std::string headSpriteName, headOpenSpriteName, bodySpriteName;
    std::vector<RewardInfo> rewardInfos;
};

}  // namespace game
