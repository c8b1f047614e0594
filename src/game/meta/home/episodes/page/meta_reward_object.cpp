/*
 * Shows one task's chest on the progress bar and runs its bubble. Init decides whether the chest
 * is seen at all, and only then fills the box sprites and the bubble. Showing and hiding share one
 * tween, bubbleMove, which is killed before the bubble's scale is touched anew, so two moves never
 * pull at it together.
 */
#include "game/meta/home/episodes/page/meta_reward_object.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/home/episodes/episode_data.h"
#include "game/ui/bubbles/bubble.h"

#include <algorithm>
#include <array>

namespace game {

using namespace engine;

void MetaRewardObject::Init(int currTaskIndex, int index, const TaskData& taskData) {
    // The current task's own chest still shows: with currTaskIndex 2, chests 0 and 1 are hidden.
    const bool isShown = index >= currTaskIndex && taskData.rewardData.HasItems();
    Object().SetActive(isShown);
    if (!isShown) return;
    SetRewardBox(taskData.rewardData);
    SetBubble(taskData.rewardData);
}

void MetaRewardObject::SetRewardBox(const RewardData& reward) {
    imageBottom->SetSprite(reward.BodySpriteName());
    imageBottom->UseSpriteSize();
    imageTop->SetSprite(reward.TopSpriteName());
    imageTop->UseSpriteSize();
}

void MetaRewardObject::SetBubble(const RewardData& reward) {
    // Richer chests stand further right on the bar, so their bubbles reach to the left.
    constexpr std::array pivotByCount{0.5f, 0.55f, 0.62f, 0.7f, 0.91f};
    // Three items read entry 2, 0.62; seven are capped to five and read 0.91. A count of zero
    // would wrap around below the array, so Init must turn away empty rewards first.
    const Vec2 pivot{pivotByCount[std::min(reward.itemData.size(), pivotByCount.size()) - 1], 1.2f};
    rewardBubble->SetView(reward.RewardInfos());
    rewardBubble->SetBody(30, pivot, VerticalBubbleType::Bottom);
    rewardBubble->SetTail(pivot, VerticalBubbleType::Bottom);
    HideBubble();
}

void MetaRewardObject::ShowBubble() {
    SceneObject& bubble = rewardBubble->Object();
    bubbleMove.Kill();
    Sequence move;
    // A bubble still growing counts as open, so a tap then shrinks it from its present size.
    if (bubble.LocalScale().x < 0.00001f) move.Append(ScaleTo(bubble, 1.f, 0.2)).AppendInterval(1.8);
    bubbleMove = move.Append(ScaleTo(bubble, 0.f, 0.2)).SetTarget(bubble);
}

void MetaRewardObject::HideBubble() {
    bubbleMove.Kill();
    rewardBubble->Object().SetLocalScale(0);
}

void MetaRewardObject::Describe(Fields& fields) {
    fields.Add("imageBottom", imageBottom).Add("imageTop", imageTop).Add("rewardBubble", rewardBubble);
}

}  // namespace game
