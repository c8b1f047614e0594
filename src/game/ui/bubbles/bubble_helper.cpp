/*
 * Keeps track of the open bubble and ties its closing to touches. EachFrame passes each new press
 * to MouseDown, which notes in reserveToggle whether it fell on the bubble's requester and then
 * closes the bubble. The click of that press arrives later as a request to show, and ShowBubble
 * uses the note to drop it.
 */
#include "game/ui/bubbles/bubble_helper.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/box_collider.h"
#include "platform/account/ostrane_helper.h"
#include "resources/pool/pool.h"
#include "ui/lock/screen_lock.h"

namespace game {

using namespace engine;

void BubbleHelper::ShowRewardBubble(const RewardBubbleController& controller, BubbleEntrance entrance) {
    // Six rewards or more are divided by kind, which drops those that neither row takes; the
    // forced variant keeps them all.
    if (controller.NeedToTwoLine()) return ShowBubble(TwoLineRewardBubbleController(controller), entrance);
    ShowBubble(controller, entrance);
}

void BubbleHelper::ShowTwoLineRewardBubbleForce(const RewardBubbleController& controller, int firstRowCount,
                                                BubbleEntrance entrance) {
    ShowBubble(TwoLineRewardBubbleController(controller, firstRowCount), entrance);
}

void BubbleHelper::ShowTextBubble(const TextBubbleController& controller, BubbleEntrance entrance) {
    ShowBubble(controller, entrance);
}

void BubbleHelper::ShowBubble(const BubbleController& controller, BubbleEntrance entrance) {
    // The exchange spends the note, so it drops one request and the next one goes through.
    if (std::exchange(reserveToggle, false)) return;
    DestroyBubble();
    const BubblePlacement& placement = controller.Placement();
    // Tested after DestroyBubble, so a request without a requester still closes the open bubble.
    if (!placement.requester) return;
    lastbubble = {controller.CreateBubble(entrance), placement.requester, placement.hasDuration};
    // Has to start after DestroyBubble, whose StopRoutines would end it.
    if (placement.hasDuration) StartRoutine(CloseLater());
}

Task<> BubbleHelper::CloseLater() {
    co_await Delay(3);
    DestroyBubble();
}

void BubbleHelper::EachFrame() {
    for (const Touch& touch : GetScene().Input().Touches()) {
        if (touch.phase == TouchPhase::Began) MouseDown(touch.position);
    }
}

void BubbleHelper::MouseDown(Vec2 place) {
    // The last press led to no click, as when it became a drag.
    reserveToggle = false;
    if (!lastbubble.bubble) return;
    if (platform::OstraneHelper::CurrentState() == platform::LoginState::SessionExpired) return;
    const bool isLocked = ui::ScreenMultiLock::IsLock();
    // Has to come before DestroyBubble, which clears the requester that it tests.
    if (!isLocked) CheckClickSameBubble(place);
    // Under a lock, only a bubble that has a duration is closed by a press.
    if (!isLocked || lastbubble.hasDuration) DestroyBubble();
}

void BubbleHelper::CheckClickSameBubble(Vec2 place) {
    const auto* const collider =
        lastbubble.requester ? lastbubble.requester->Object().Get<BoxCollider>() : nullptr;
    reserveToggle = collider && collider->Contains(place);
}

void BubbleHelper::DestroyBubble() {
    if (const auto bubble = std::exchange(lastbubble, {}).bubble)
        resources::Pool::AbandonImmediate(bubble->Object());
    // Its time must not close the next one.
    StopRoutines();
}

void BubbleHelper::UnInit() {
    if (!lastbubble.bubble) return;
    DestroyBubble();
    reserveToggle = false;
}

}  // namespace game
