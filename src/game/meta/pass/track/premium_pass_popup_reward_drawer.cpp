/*
 * Draws the reward of one row and answers taps on it. Init keeps the step, and later taps and
 * animations read it from there. A tap leads either to a bubble that lists the rewards of a chest
 * not yet received, or to a text from Hindrance that says why the reward can't be had. The claim
 * itself is made by the row, which then calls AnimHideShine and AnimClaim here.
 */
#include "game/meta/pass/track/premium_pass_popup_reward_drawer.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/pass/track/premium_pass_small_reward_chest.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/rewards/flying_reward_creator.h"
#include "game/ui/rewards/reward_drawer.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/lists/table_view.h"

namespace game {

using namespace engine;

void PremiumPassPopupRewardDrawer::Init(ShownStep step) {
    shown = step;
    rewardChest->ShowReward(*shown.step, *rewardDrawer);
    rewardChest->SetShadow(shown.index);
}

// Ends what may still be running for the row: the bubble, which belongs to a shared helper, and
// the rewards in flight.
void PremiumPassPopupRewardDrawer::UnInit() {
    BubbleHelper::Instance().UnInit();
    flyingRewardCreator->DestroyRewards();
}

void PremiumPassPopupRewardDrawer::SetShine(bool showShine) {
    goShine->SetActive(showShine);
}

Task<> PremiumPassPopupRewardDrawer::FadeShine() {
    // An inactive shine has nothing to fade. Otherwise the object stays active while its Off
    // animation plays and is switched off after the wait; doing so at once would cut the fade
    // short.
    if (!goShine->IsActive()) co_return;
    shineAnimator->Play(AnimatorConstant::Off);
    co_await Delay(1);
    SetShine(false);
}

void PremiumPassPopupRewardDrawer::AnimShadow() {
    rewardChest->AnimShadow();
}

void PremiumPassPopupRewardDrawer::AnimClaim() {
    using StartHeight = FlyingRewardCreator::StartHeight;
    // The rewards of a chest start at random heights, while a single one starts from the middle.
    StartRoutine(flyingRewardCreator->CreateAndAnim(
        shown->RewardInfos(), shown->IsChest() ? StartHeight::Random : StartHeight::Middle,
        {.scaleValue = 1.1f, .scaleDuration = 0.15, .distance = 40, .fadeDuration = 1}));
}

void PremiumPassPopupRewardDrawer::OnClickRewardDrawer() const {
    const PremiumPassPopup* const popup = PremiumPassPopup::OnTop();
    // Without a popup on top there is no viewport to compare the bubble with, and without a step
    // there is nothing to tell. The tap then makes no sound either.
    if (!popup || !shown.step) return Button::SilenceClick();
    ShowBubbleIfCan({.requester = bubbleRequester,
                     .distanceYFromRequester = BubbleDistanceY,
                     .areaToCompare = popup->TableView().Viewport()});
}

void PremiumPassPopupRewardDrawer::ShowBubbleIfCan(const BubblePlacement& placement) const {
    if (shown->IsChest() && !shown.IsReceived()) {
        std::vector<RewardInfo> rewards = shown->RewardInfos();
        // The premium start chest also lists the raised heart limit, put in front of its other
        // rewards.
        if (shown->IsStart() && shown->IsPremium())
            rewards.insert(rewards.begin(), RewardInfo::Heart(PremiumPassHelper::MaxHeart));
        BubbleHelper::Instance().ShowRewardBubble({std::move(rewards), placement});
    } else {
        const std::string text = Hindrance();
        // An empty text means that nothing stands in the way of the reward, so there is nothing to
        // explain.
        if (text.empty()) return Button::SilenceClick();
        BubbleHelper::Instance().ShowTextBubble({text, placement, textBubble});
    }
}

// The first matching reason wins. A received reward says so, even on a premium step. If no
// activation is needed, only missing keys can stand in the way. Otherwise the text asks for the
// activation, and for the stage as well unless it is the start step, which has no stage to unlock.
std::string PremiumPassPopupRewardDrawer::Hindrance() const {
    if (shown.IsReceived()) return collectedText;
    if (!shown.NeedsActivation())
        return shown.IsReached() ? "" : "Collect more keys to unlock this\nstage and get rewards!";
    const std::string title = PremiumPassHelper::CurrentPlayingSeasonalUIData().StyleTitleInNormalPopup();
    if (shown->IsStart()) return "Activate the " + title + "\nto get this reward!";
    return "Unlock this stage and activate the\n" + title + " to get this reward!";
}

void PremiumPassPopupRewardDrawer::Describe(Fields& fields) {
    fields.Add("rewardChest", rewardChest)
        .Add("rewardDrawer", rewardDrawer)
        .Add("goShine", goShine)
        .Add("shineAnimator", shineAnimator)
        .Add("bubbleRequester", bubbleRequester)
        .Add("flyingRewardCreator", flyingRewardCreator)
        .Operation("OnClickRewardDrawer", [this] { OnClickRewardDrawer(); });
}

}  // namespace game
