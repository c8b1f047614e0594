/*
 * Draws one reward as a picture and an amount, either a count behind countPrefix or a number of
 * minutes.
 */
#include "game/social/race/treasure/vantrell_race_reward_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/social/race/service/vantrell_race_helper.h"

namespace game {

void VantrellRaceRewardItem::SetRewardItem(engine::SpriteRef sprite, int count) {
    rewardImage->SetSprite(std::move(sprite));
    rewardCount->SetText(countPrefix + std::to_string(count));
}

void VantrellRaceRewardItem::DrawReward(const std::string& rewardId, int count) {
    const bool isMinutes = rewardId == ItemId::InfiniteHeart || RewardInfo::IsInfiniteReadyBooster(rewardId);
    SetRewardItem(VantrellRaceHelper::GetRewardSprite(rewardId), count);
    // Replaces the text that SetRewardItem has just written. With a prefix of "x" a count of 30
    // reads "x30", but for infinite hearts "30m", without the prefix.
    if (isMinutes) rewardCount->SetText(std::to_string(count) + "m");
}

void VantrellRaceRewardItem::Describe(engine::Fields& fields) {
    fields.Add("rewardImage", rewardImage).Add("rewardCount", rewardCount).Add("countPrefix", countPrefix);
}

}  // namespace game
