#include "game/social/race/lanes/devad_ovizu_popup_racer.h"

#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/race/lanes/racer_look.h"
#include "game/ui/widgets/animator_constant.h"

namespace game {

using namespace engine;

void DevadOvizuPopupRacer::InitBeforeAnim(const vantrell::VantrellItemData& row, int shownScore) {
    LiftAbovePopup(*sortingGroup, 1);
    SetDog(DevadOvizuHelper::IsMyData(row));
    SetScoreView(row);
    SetScore(shownScore);
}

void DevadOvizuPopupRacer::SetDog(bool isMe) {
    duzeAnimator->Object().SetActive(isMe);
    otherDogAnimator->Object().SetActive(!isMe);
    animator = isMe ? duzeAnimator : otherDogAnimator;
    AnimStop();
}

void DevadOvizuPopupRacer::SetScoreView(const vantrell::VantrellItemData& row) {
    const RacerLook& look = RacerLook::Of(row);
    scoreBubbleBg->SetSprite(look.SpriteName("txtbox"));
    scoreText->SetTint(*ParseColor(look.laneScoreColor));
}

void DevadOvizuPopupRacer::SetScore(int score) {
    scoreText->SetText(std::to_string(score));
}

float DevadOvizuPopupRacer::X() const {
    return Object().LocalPosition().x;
}

void DevadOvizuPopupRacer::SetX(float x) {
    Object().SetLocalPosition({x, Object().LocalPosition().y});
}

Task<> DevadOvizuPopupRacer::AnimMove(float x, double seconds) {
    animator->Play(AnimatorConstant::Move);
    return MoveLocal(Object(), Axis::X, x, seconds).SetEase(Ease::InOutSine).AsTask();
}

void DevadOvizuPopupRacer::AnimStop() {
    animator->Play(AnimatorConstant::Idle);
}

void DevadOvizuPopupRacer::Describe(Fields& fields) {
    fields.Add("duzeAnimator", duzeAnimator)
        .Add("otherDogAnimator", otherDogAnimator)
        .Add("scoreBubbleBg", scoreBubbleBg)
        .Add("scoreText", scoreText)
        .Add("sortingGroup", sortingGroup);
}

void DevadOvizuPopupPlayer::Init(const vantrell::VantrellItemData& row) {
    RacerLook::Of(row).DrawNameTag(*bgImage, *userNameLabel, row.Name());
    const Vec2 laidOut = myRectTransform->AnchoredPosition();
    originPosX = laidOut.x;
    if (DevadOvizuHelper::CanShowFirstInRacePopupAnim())
        myRectTransform->SetAnchoredPosition({-myRectTransform->Size().x, laidOut.y});
}

void DevadOvizuPopupPlayer::AnimAppear() {
    MoveAnchored(*myRectTransform, Axis::X, originPosX, 0.2);
}

void DevadOvizuPopupPlayer::Describe(Fields& fields) {
    fields.Add("myRectTransform", myRectTransform)
        .Add("bgImage", bgImage)
        .Add("userNameLabel", userNameLabel);
}

}  // namespace game
