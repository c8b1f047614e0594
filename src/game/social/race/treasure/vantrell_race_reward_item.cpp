#include "game/social/race/treasure/vantrell_race_reward_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/social/race/service/vantrell_race_helper.h"

namespace game {

void VantrellRaceRewardItem::DrawReward(const std::string& rewardId, int count) {
    const bool isMinutes = rewardId == ItemId::InfiniteHeart || RewardInfo::IsInfiniteReadyBooster(rewardId);
    rewardImage->SetSprite(VantrellRaceHelper::GetRewardSprite(rewardId));
    rewardCount->SetText(isMinutes ? std::to_string(count) + "m" : countPrefix + std::to_string(count));
}

void VantrellRaceRewardItem::Describe(engine::Fields& fields) {
    fields.Add("rewardImage", rewardImage).Add("rewardCount", rewardCount).Add("countPrefix", countPrefix);
}

}  // namespace game
