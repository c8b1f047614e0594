/*
 * The visible parts of a page's tutorial: the box with its sentence, the dimming mask and the
 * pointing hand. Init hides a part, and the script's commands show it again. The mask lays its
 * frames over a button, then cuts the curtain's hole to the frame after each frame's updates; the
 * hand is fitted to a rectangle once, so the mask has to be placed before it. Taps on the box go
 * straight to the helper, while those on the mask or the hand run clickEvent first.
 */
#include "game/meta/tutorials/page/page_tutorial_roots.h"

#include "engine/core/tasks/waits.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"
#include "engine/ui/curtain.h"
#include "engine/ui/image.h"
#include "game/meta/tutorials/dialogue/dialogue.h"
#include "game/meta/tutorials/dialogue/picture_roots.h"
#include "game/meta/tutorials/page/main_page_tutorial_helper.h"

namespace game::page_tutorial {

using namespace engine;

void SizeFitter::FitTo(const LayoutRect& target, Vec2 offsetPos) {
    LayoutRect& rect = RectTr();
    // First, for other anchors would move it again.
    rect.SetAnchors({0.5f, 0.5f});
    // Taken over before the position, because the world position is that of the pivot. For a
    // target 200 wide with its pivot at the left edge, a centred pivot here would put the frame
    // 100 too far left.
    rect.SetPivot(target.Pivot());
    rect.SetSize(target.Size());
    Object().SetWorldPosition(target.Object().WorldPosition());
    Object().SetWorldAngle(target.Object().WorldAngle());
    // Added last, since setting the world position would overwrite it.
    rect.SetAnchoredPosition(rect.AnchoredPosition() + offsetPos);
}

// -- the box

void TutorialObjectRoot::Init() {
    imageBackground->Object().SetActive(false);
    fakeButton->SetActive(false);
    textSentence->SetText("");
}

void TutorialObjectRoot::SetTutorial(const std::string& position, const std::string& sentence,
                                     const std::string& useDoneBtn) {
    imageBackground->Object().Rect()->SetAnchoredPosition(dialogue::ParsePosition(position));
    imageBackground->Object().SetActive(true);
    // Any other text leaves the button as it is, which is hidden after Init.
    if (useDoneBtn == "true") fakeButton->SetActive(true);
    textSentence->SetText(sentence);
    ShowAnimation();
}

void TutorialObjectRoot::ShowAnimation() {
    constexpr double seconds = 0.3;
    // Opacity and scale get their start values at once, so the box isn't seen at full strength
    // before the tweens begin.
    canvasGroup->SetOpacity(0);
    FadeTo(*canvasGroup, 1, seconds);
    imageBackground->Object().SetLocalScale(0.9f);
    ScaleTo(imageBackground->Object(), 1.f, seconds).SetEase(Ease::OutBack);
}

void TutorialObjectRoot::Describe(Fields& fields) {
    fields.Add("canvasGroup", canvasGroup)
        .Add("imageBackground", imageBackground)
        .Add("textSentence", textSentence)
        .Add("fakeButton", fakeButton)
        .Operation("OnClick", [] { MainPageTutorialHelper::OnClickTutorialMask(); });
}

// -- the mask

void TutorialMaskObjectRoot::Init() {
    image->SetTouchable(false);
    curtain->Object().SetActive(false);
    ShowFrames(false);
}

Task<> TutorialMaskObjectRoot::SetMask(std::string type) {
    // Taps are caught from here on, before the mask is placed, so they don't reach the page during
    // the waits. The frames are still hidden after Init, and CutHole keeps the curtain whole until
    // they show.
    image->SetTouchable(true);
    curtain->Object().SetActive(true);
    co_await FrameAfterThis();
    if (type == "ClickMainTab") {
        co_await SetMaskOnMainTab();
    } else {
        // Other types drop the press of an earlier mask and leave the frames where they stand.
        clickEvent = {};
    }
    ShowFrames(true);
}

Task<> TutorialMaskObjectRoot::SetMaskOnMainTab() {
    co_await Delay(0.1);
    MoveNextWhenClickWherever(false);
    ITutorialButtonHolder* const button = MainPageTutorialHelper::GetTutorialButton("MainTabButton");
    if (!button) co_return;
    // Brings the button's running tweens to their end first, so that the frames are fitted to its
    // final place and size.
    CompletePlayingTween(*button);
    FitMaskSizeOf(button->ButtonTransform(), {});
    // The button's action is fetched now and kept for the tap. OnClick runs it and then moves the
    // script on.
    clickEvent = [this, press = button->OnClickTutorialButton()] {
        if (press) press();
        MoveNextWhenClickWherever(false);
    };
}

Task<> TutorialMaskObjectRoot::SetPause() {
    co_await Delay(1);
}

void TutorialMaskObjectRoot::CompletePlayingTween(const ITutorialButtonHolder& tutorialButtonHolder) {
    Tweens::Complete(tutorialButtonHolder.InstanceID());
}

void TutorialMaskObjectRoot::FitMaskTo(const LayoutRect& rectTr, Vec2 offsetPos) {
    for (SizeFitter* frame : {unmaskSizeFitter, boundSizeFitter})
        frame->FitTo(rectTr, offsetPos);
}

void TutorialMaskObjectRoot::SizeTo(float offset, Vec2 pending) {
    // Adds to what the frames have, so a second call adds again. With pending {20, 10} and offset
    // 5, a fitted frame of 200 by 80 becomes 220 by 90 and moves up by 5.
    for (LayoutRect* frame : {&boundSizeFitter->RectTr(), &unmaskSizeFitter->RectTr()}) {
        frame->SetSizeDelta(frame->SizeDelta() + pending);
        frame->SetAnchoredPosition(frame->AnchoredPosition() + Vec2{0, offset});
    }
}

void TutorialMaskObjectRoot::FitMaskSizeOf(const LayoutRect& rectTr, Vec2 boundPending, float offset) {
    // Has to come first: it overwrites size and position, and would undo what SizeTo adds.
    FitMaskTo(rectTr, {});
    SizeTo(offset, boundPending);
}

void TutorialMaskObjectRoot::MoveNextWhenClickWherever(bool isOn) {
    // Switched together, so that the invitation to tap anywhere shows only while the curtain
    // accepts such a tap.
    curtain->SetTouchable(isOn);
    curtain->Object().Get<Button>()->SetInteractable(isOn);
    clickAnywhereText->SetActive(isOn);
}

void TutorialMaskObjectRoot::ShowFrames(bool isShown) {
    for (const SizeFitter* frame : {unmaskSizeFitter, boundSizeFitter})
        frame->Object().SetActive(isShown);
}

// In every frame, since the window may change its shape; a new hole is costly, so only when it has moved.
void TutorialMaskObjectRoot::CutHole() {
    constexpr float corner = 30;
    if (!unmaskSizeFitter->IsActive()) {
        // Without a frame the curtain is closed again, but only once, not in each frame that
        // follows.
        if (!curtain->Holes().empty()) curtain->SetHoles({});
        return;
    }
    const Rect frame = unmaskSizeFitter->RectTr().WorldArea();
    const Vec3 origin = curtain->Object().PointFromWorld({frame.x, frame.y, 0});
    const Rect area{origin.x, origin.y, frame.width, frame.height};
    // The curtain has one hole at most. The test for none must come first, as front() on an empty
    // list is undefined.
    if (curtain->Holes().empty() || curtain->Holes().front().area != area)
        curtain->SetHoles({{area, corner}});
}

void TutorialMaskObjectRoot::OnClick() {
    // Runs before the script moves on, because the next row may replace or empty clickEvent.
    if (clickEvent) clickEvent();
    MainPageTutorialHelper::OnClickTutorialMask();
}

void TutorialMaskObjectRoot::Describe(Fields& fields) {
    fields.Add("image", image)
        .Add("unmaskSizeFitter", unmaskSizeFitter)
        .Add("boundSizeFitter", boundSizeFitter)
        .Add("curtain", curtain)
        .Add("clickAnywhereText", clickAnywhereText)
        .Operation("OnClick", [this] { OnClick(); });
}

// -- the hand

void TutorialHandObjectRoot::Init() {
    imageLeftHand->Object().SetActive(false);
    imageRightHand->Object().SetActive(false);
    // Stops whatever runs under the id that HandRoot uses, so that no older tween goes on moving a
    // hand.
    Tweens::Kill(dialogue::HandRoot::TweenID);
}

void TutorialHandObjectRoot::SetHand(const std::string& type, const std::string&) {
    // An unknown type shows neither hand. The second argument is ignored.
    if (type != "FocusOnTabMask" && type != "FocusOnSideMask") return;
    SceneObject& hand = (type == "FocusOnTabMask" ? imageLeftHand : imageRightHand)->Object();
    hand.SetActive(true);
    if (auto* const animator = hand.GetAbove<Animator>()) animator->Play("HandClick");
    // Fitted once and not followed afterwards, so the rectangle must already be in its place.
    pivot->FitTo(*unmasktransform);
}

// A tap on the hand is passed to the mask's OnClick, so it also presses the button that the mask
// lights.
void TutorialHandObjectRoot::Describe(Fields& fields) {
    fields.Add("imageLeftHand", imageLeftHand)
        .Add("imageRightHand", imageRightHand)
        .Add("pivot", pivot)
        .Add("unmasktransform", unmasktransform)
        .Add("maskObjectRoot", maskObjectRoot)
        .Operation("OnClick", [this] { maskObjectRoot->OnClick(); });
}

}  // namespace game::page_tutorial
