/*
 * Draws the cake, the dog and the gauge partitions of the cake event's popup. SetUpCake and
 * SetUpDuze choose a clip and a sprite, while SetPartition sizes one stretch of the gauge, writes
 * its goal and sets up its chest. Progress and rewards are read from ZedoZarizManager at each
 * set-up and no copy is kept, so a later change shows when the parts are set up again. The chest's
 * later animations run as routines, and their callers do not wait for them.
 */
#include "game/meta/events/cake/zedo_zariz_popup_parts.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/ui/bubbles/small_reward_chest.h"
#include "game/ui/rewards/flying_reward_creator.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/ui/widgets/scene/extensions.h"

#include <map>

#include <fmt/format.h>

namespace game {

// -- the cake and the dog

const std::string& ZedoZarizPopupAnimatorHandler::IdleAnim(int cakeIndex) {
    // The index is padded to two digits, so cake 3 looks up "03_idle_cake"; the dictionary needs
    // an entry for each index passed in.
    return AnimatorConstant::ZedoZarizDict.at(fmt::format("{:02}_idle_cake", cakeIndex));
}

const std::string& ZedoZarizPopupAnimatorHandler::ChangeAnim(int cakeIndex) {
    return AnimatorConstant::ZedoZarizDict.at(fmt::format("{:02}_cake", cakeIndex));
}

void ZedoZarizPopupAnimatorHandler::SetUpCake(bool isFinished) {
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    const int cakeIndex = cake.GetCurrentProgressStepIndex(ProgressType::Popup);
    // The condition groups as (count is not 0, or finished). The change clip therefore plays on
    // set-up just when the popup's count is still 0 and the event has not finished.
    animator->Play(cake.PopupCount() != 0 || isFinished ? IdleAnim(cakeIndex) : ChangeAnim(cakeIndex));
}

void ZedoZarizPopupAnimatorHandler::SetUpDuze(bool isFinished) {
    duzeImage->SetSprite(isFinished ? duzeSad : duzeSmile);
}

void ZedoZarizPopupAnimatorHandler::PlayChangeAnim(int cakeIndex) {
    animator->Play(ChangeAnim(cakeIndex));
}

void ZedoZarizPopupAnimatorHandler::Describe(engine::Fields& fields) {
    fields.Add("animator", animator)
        .Add("duzeImage", duzeImage)
        .Add("duzeSmile", duzeSmile)
        .Add("duzeSad", duzeSad);
}

// -- the gauge

float ZedoZarizPopupGaugePartition::CalculateHeight(int stepIndex, float rulerFillAreaHeight) {
    const ZedoZarizManager& cake = ZedoZarizManager::Instance();
    // Step goals are running totals, so a step's own length is its goal less the one before; step
    // 0 starts from 0.
    const int length =
        cake.GetStepGoalCount(stepIndex) - (stepIndex > 0 ? cake.GetStepGoalCount(stepIndex - 1) : 0);
    // With goals of 10, 30 and 60, a GoalCount of 60 and an area 300 high, step 1 gets 300 * 20 /
    // 60 = 100. The casts keep the division from being done in whole numbers, and GoalCount must
    // not be 0.
    return rulerFillAreaHeight * static_cast<float>(length) / static_cast<float>(cake.GoalCount());
}

void ZedoZarizPopupGaugePartition::SetPartition(int stepIndex, float rulerFillAreaHeight) {
    RectTransformExtensions::SetHeight(*myRectTransform, CalculateHeight(stepIndex, rulerFillAreaHeight));
    // Its rewards rise beside the next step.
    if (stepIndex + 1 < ZedoZarizManager::CompleteStepIndex)
        flyingRewardCreator->SetHeight(CalculateHeight(stepIndex + 1, rulerFillAreaHeight));
    // The label shows the running total, 30 in the example of CalculateHeight, and not the 20 that
    // this stretch adds.
    rewardCountText->SetText(std::to_string(ZedoZarizManager::GetStepGoalCount(stepIndex)));
    SetChests(stepIndex);
}

void ZedoZarizPopupGaugePartition::SetChests(int rewardIndex) {
    // By the number of rewards: the wider the bubble, the further right its tail.
    static const std::map<size_t, float> tailRatios{{2, 0.79f}, {3, 0.85f}, {4, 0.88f}};
    ZedoZarizManager& cake = ZedoZarizManager::Instance();
    // Two progress types meet here: whether the event is finished goes by the icon's progress, the
    // chest's shine by the popup's.
    const bool isFinished = cake.IsFinished(ProgressType::Icon);
    const std::vector<RewardInfo> rewards = cake.GetRewardList(rewardIndex);
    const auto tail = tailRatios.find(rewards.size());
    // Three rewards put the tail at 0.85; a number without an entry in the table leaves the chest
    // as it was, with no Init.
    if (tail == tailRatios.end()) return;
    const BubblePlacement placement{.distanceYFromRequester = 30,
                                    .horizontalBubbleType = HorizontalBubbleType::Custom,
                                    .verticalBubbleType = VerticalBubbleType::Bottom,
                                    .anchorPosRatio = {tail->second, 1.2f},
                                    .scale = 0.8f};
    // A chest whose reward was received is set inactive. Sprite names count from 1, so index 0 in
    // a running event gives "img_box1_on_zedozariz".
    smallRewardChest->Init({.isActive = !cake.IsReceivedRewardStep(rewardIndex),
                            .useShine = cake.IsClearStep(rewardIndex, ProgressType::Popup),
                            .useButton = !isFinished,
                            .rewardBubbleController = RewardBubbleController(rewards, placement),
                            .chestSpriteName = fmt::format("img_box{}_{}_zedozariz", rewardIndex + 1,
                                                           isFinished ? "off" : "on")});
}

engine::SceneObject& ZedoZarizPopupGaugePartition::GoSmallRewardChestObject() const {
    return smallRewardChest->Object();
}

void ZedoZarizPopupGaugePartition::AnimScaleUpDownCurrentReward() {
    StartRoutine(smallRewardChest->AnimScaleUpDown());
}

void ZedoZarizPopupGaugePartition::AnimReceiveDelayedReward(std::vector<RewardInfo> rewardInfos) {
    StartRoutine(EmptyChest(std::move(rewardInfos)));
}

// The rewards are taken by value because the coroutine still needs them after AnimHide, when the
// caller's own list may be gone.
engine::Task<> ZedoZarizPopupGaugePartition::EmptyChest(std::vector<RewardInfo> rewardInfos) {
    co_await smallRewardChest->AnimHide();
    co_await flyingRewardCreator->CreateAndAnim(
        std::move(rewardInfos), FlyingRewardCreator::StartHeight::Random,
        {.scaleValue = 0.9f, .scaleDuration = 0.2, .distance = 50, .fadeDuration = 0.7});
}

void ZedoZarizPopupGaugePartition::Describe(engine::Fields& fields) {
    fields.Add("myRectTransform", myRectTransform)
        .Add("rewardCountText", rewardCountText)
        .Add("smallRewardChest", smallRewardChest)
        .Add("flyingRewardCreator", flyingRewardCreator);
}

}  // namespace game
