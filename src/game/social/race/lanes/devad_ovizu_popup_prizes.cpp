/*
 * Runs the prizes of the race popup: the medal buttons and the reward chest. A button stores its
 * place, draws the medal for it and opens a bubble with that place's rewards when clicked. The
 * chest is drawn for a rank and a lane, and offers its claim button only while the helper allows a
 * claim. For both, AnimAppear does the work of Init first and then animates.
 */
#include "game/social/race/lanes/devad_ovizu_popup_prizes.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/race/lanes/racer_look.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

bool DevadOvizuPopupRankButton::HasMedal() const {
    if (myRank >= 1 && myRank <= 3) return true;
    foundation::Debugger::Error(fmt::format("The race has no medal for place {}", myRank));
    return false;
}

void DevadOvizuPopupRankButton::Init(int rank) {
    myRank = rank;
    // The place is stored even when it is refused. A button given place 4 keeps its old picture,
    // and a click on it is refused too.
    if (!HasMedal()) return;
    badgeImage->SetSprite(fmt::format("badge_medal_{}_shdw", rank));
    // AnimDisappear fades the button to 0, so one that is used again needs its opacity back.
    canvasGroup->SetOpacity(1);
}

void DevadOvizuPopupRankButton::AnimAppear(int rank) {
    Init(rank);
    // Starts from nothing, or the button would be seen at full size before it grows.
    Object().SetLocalScale(0);
    // Overshoots to 1.05 and settles at 1, taking 0.13 in all.
    Sequence()
        .Append(ScaleTo(Object(), 1.05f, 0.1).SetEase(Ease::OutQuad))
        .Append(ScaleTo(Object(), 1, 0.03).SetEase(Ease::InSine));
}

void DevadOvizuPopupRankButton::AnimDisappear() {
    // The move and the fade run together. The goal is reckoned from the position at the time of
    // the call: a button at y 20 goes to 120.
    Sequence()
        .Append(MoveAnchored(*rectTransform, rectTransform->AnchoredPosition() + Vec2{0, 100}, 0.5))
        .Join(FadeTo(*canvasGroup, 0, 0.5))
        .SetTarget(Object())
        .OnComplete([this] { Object().SetActive(false); });
}

void DevadOvizuPopupRankButton::OnClickButton() {
    // Indexed by place minus one, so place 3 reads the last entry. The HasMedal check keeps the
    // index within the array, and allowing a further place there needs another entry here.
    constexpr Vec2 tailByRank[] = {{0.91f, -0.08f}, {0.89f, -0.08f}, {0.85f, -0.118f}};
    if (!HasMedal()) return;
    BubbleHelper::Instance().ShowRewardBubble({DevadOvizuHelper::GetRewardInfos(myRank),
                                               {.requester = bubbleRequester,
                                                .distanceYFromRequester = 10,
                                                .horizontalBubbleType = HorizontalBubbleType::Custom,
                                                .verticalBubbleType = VerticalBubbleType::Top,
                                                .anchorPosRatio = tailByRank[myRank - 1],
                                                .hasDuration = true,
                                                .scale = 0.85f}});
}

void DevadOvizuPopupRankButton::Describe(Fields& fields) {
    fields.Add("rectTransform", rectTransform)
        .Add("canvasGroup", canvasGroup)
        .Add("badgeImage", badgeImage)
        .Add("bubbleRequester", bubbleRequester)
        .Operation("OnClickButton", [this] { OnClickButton(); });
}

void DevadOvizuPopupRewardChest::SetActive(bool isShown) {
    // Plays a state of the animator and leaves the object itself active.
    animator->Play(isShown ? AnimatorConstant::Idle : AnimatorConstant::Off);
}

void DevadOvizuPopupRewardChest::StandAt(float x) {
    // Anchored at the parent's left edge and half its height, so x counts from that edge.
    Object().Rect()->SetAnchors({0, 0.5f});
    Object().Rect()->SetAnchoredPosition({x, 0});
    goClaimButton->Rect()->SetAnchoredPosition({0, -41});
    goClaimButton->Rect()->SetSize({150, 60});
}

void DevadOvizuPopupRewardChest::Init(int rank, int laneNumber) {
    // A dog may come as close as its shine.
    LiftAbovePopup(*sortingGroup, 2);
    rewardChestImage->SetSprite(DevadOvizuHelper::BannerChestName(rank));
    // Lane 3 gets the first shade and lane 4 the second.
    shadowImage->SetTint(*ParseColor(laneNumber % 2 != 0 ? "#366908" : "#1A6C00"));
    goClaimButton->SetActive(DevadOvizuHelper::CanClaim());
}

void DevadOvizuPopupRewardChest::AnimAppear(int rank, int laneNumber) {
    Init(rank, laneNumber);
    animator->Play(AnimatorConstant::On);
}

void DevadOvizuPopupRewardChest::OnClickClaim() {
    StartRoutine(Claim());
}

Task<> DevadOvizuPopupRewardChest::Claim() {
    co_await DevadOvizuHelper::ShowRewardChestPopup();
    // Close names no popup, so it must wait until the chest popup is done. The claim is not
    // processed here: Claim is only the answer the race popup closes with.
    ui::PopupManager::Close(DevadOvizuAnswer::Claim);
}

void DevadOvizuPopupRewardChest::Describe(Fields& fields) {
    fields.Add("rewardChestImage", rewardChestImage)
        .Add("shadowImage", shadowImage)
        .Add("goClaimButton", goClaimButton)
        .Add("animator", animator)
        .Add("sortingGroup", sortingGroup)
        .Operation("OnClickClaim", [this] { OnClickClaim(); });
}

}  // namespace game
