/*
 * Draws one step of the ladder and passes its claim on to the manager. Init has to come first, as
 * it sets the index with which the other methods ask for state and rewards. The state itself stays
 * in the manager, so ShowState must run again after whatever changes it.
 */
#include "game/meta/events/treats/vuzez_ariro_reward_state_object.h"

#include "engine/motion/animator.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/rewards/flying_reward_creator.h"

namespace game {

// Brings the box back to rest, also when it was used before. The selection is cleared too, so the
// caller marks the current step afterwards.
void VuzezAriroRewardStateObject::Init(int stepIndex) {
    index = stepIndex;
    PlayAnimation("rewardIdle");
    SetSelect(false);
    ShowState();
    goEffect->SetActive(false);
}

// A step that is not reached yet shows neither the claim button nor the completed mark.
void VuzezAriroRewardStateObject::ShowState() {
    const auto state = VuzezAriroManager::Instance().GetRewardState(index);
    goClaim->Object().SetActive(state == VuzezAriroManager::RewardState::CAN_CLAIMED);
    goComplete->SetActive(state == VuzezAriroManager::RewardState::COMPLETED);
}

void VuzezAriroRewardStateObject::SetSelect(bool isSelect) {
    goSelect->SetActive(isSelect);
}

void VuzezAriroRewardStateObject::PlayAnimation(std::string_view animationName) {
    animator->Play(animationName);
}

void VuzezAriroRewardStateObject::Release() {
    flyingRewardCreator->DestroyRewards();
}

void VuzezAriroRewardStateObject::OnClick() {
    using enum HorizontalBubbleType;
    // The bubble's type follows the box's place in the ladder: Left for steps 0 and 1, Center for
    // 2 and 3, Right from 4 on.
    BubbleHelper::Instance().ShowRewardBubble({VuzezAriroManager::Instance().GetRewardList(index),
                                               {.requester = bubbleRequester,
                                                .distanceYFromRequester = 30,
                                                .horizontalBubbleType = index < 2   ? Left
                                                                        : index < 4 ? Center
                                                                                    : Right,
                                                .verticalBubbleType = VerticalBubbleType::Top,
                                                .hasDuration = true,
                                                .scale = 0.8f}},
                                              BubbleEntrance::Growing);
}

void VuzezAriroRewardStateObject::OnClickRewardClaim() {
    VuzezAriroManager& event = VuzezAriroManager::Instance();
    // Keeps a step from being granted twice, for instance by a second tap, and ignores one that is
    // not reached.
    if (event.GetRewardState(index) != VuzezAriroManager::RewardState::CAN_CLAIMED) return;
    // Granted before the flight starts, so the reward does not depend on the animation. The flight
    // runs as its own routine, and Release removes what is still flying.
    event.OnClaim(index);
    ShowState();
    StartRoutine(flyingRewardCreator->CreateAndAnim(
        event.GetRewardList(index), FlyingRewardCreator::StartHeight::Random,
        {.scaleValue = 0.85f, .scaleDuration = 0.15, .distance = 20, .fadeDuration = 0.7}));
}

void VuzezAriroRewardStateObject::Describe(engine::Fields& fields) {
    fields.Add("animator", animator)
        .Add("goSelect", goSelect)
        .Add("goClaim", goClaim)
        .Add("goComplete", goComplete)
        .Add("goEffect", goEffect)
        .Add("flyingRewardCreator", flyingRewardCreator)
        .Add("bubbleRequester", bubbleRequester)
        .Operation("OnClick", [this] { OnClick(); });
}

}  // namespace game
