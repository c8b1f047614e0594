/*
 * Sets up a reward chest from its Param and shows its rewards in a bubble when it is clicked. Init
 * stores the Param and ties the bubble controller to this chest's requester, and OnClick works
 * from both. The animations keep their tweens in pulse and hiding, through which KillAnim can stop
 * them.
 */
#include "game/ui/bubbles/small_reward_chest.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/widgets/buttons/button_tweener.h"
#include "resources/cache/sprite_cache_helper.h"

namespace game {

using namespace engine;

void SmallRewardChest::Init(Param given) {
    param = std::move(given);
    Object().SetActive(param.isActive);
    // An inactive chest keeps its earlier sprite, shine and button state, and its controller gets
    // no requester.
    if (!param.isActive) return;
    if (param.rewardBubbleController) param.rewardBubbleController->SetRequester(*requester);
    if (!param.chestSpriteName.empty())
        chestImage->SetSprite(resources::SpriteCacheHelper::Get(param.chestSpriteName));
    goShine->SetActive(param.useShine);
    button->SetEnabled(param.useButton);
    buttonTweener->SetEnabled(param.useButton);
}

void SmallRewardChest::OnClick() {
    if (!param.rewardBubbleController) return;
    BubbleHelper& bubbles = BubbleHelper::Instance();
    // Tests whether there is a count, not its value, so a count of 0 also forces the two-line
    // bubble.
    if (param.firstRowCount)
        return bubbles.ShowTwoLineRewardBubbleForce(*param.rewardBubbleController, *param.firstRowCount);
    bubbles.ShowRewardBubble(*param.rewardBubbleController);
}

Task<> SmallRewardChest::AnimScaleUpDown() {
    // Or it would come to rest at the size that the last pulse has reached.
    pulse.Complete();
    goShine->SetActive(true);
    // Read only after Complete(), so that it is the true resting size: from 1 the pulse goes to
    // 1.2 and back to 1.
    const Vec3 rest = Object().LocalScale();
    pulse = Sequence()
                .Append(ScaleTo(Object(), rest * 1.2f, 0.2).SetEase(Ease::OutQuad))
                .Append(ScaleTo(Object(), rest, 0.2).SetEase(Ease::InSine));
    return pulse.AsTask();
}

Task<> SmallRewardChest::AnimHide() {
    goShine->SetActive(true);
    // The chest stays active until the shrinking is complete. The callback uses this object, so
    // the tween must not outlive it.
    hiding = ScaleTo(Object(), 0, 0.4).SetEase(Ease::Linear).OnComplete([this] {
        Object().SetActive(false);
        goShine->SetActive(false);
    });
    return hiding.AsTask();
}

void SmallRewardChest::KillAnim() {
    pulse.Kill();
    hiding.Kill();
}

void SmallRewardChest::Describe(Fields& fields) {
    fields.Add("button", button)
        .Add("buttonTweener", buttonTweener)
        .Add("chestImage", chestImage)
        .Add("goShine", goShine)
        .Add("requester", requester)
        .Operation("OnClick", [this] { OnClick(); });
}

}  // namespace game
