/*
 * Turns pointer events into a scale tween: a press shrinks the target, a release or an exit brings
 * it back, and a click vibrates. `onUpScale` keeps the scale to return to, and `isDown` pairs a
 * shrink with one return.
 */
#include "game/ui/widgets/buttons/button_scale_transition.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void ButtonScaleTransition::WhenCreated() {
    // The target has to be settled first, since the resting scale is read from it.
    if (!targetTransform) targetTransform = &Object();
    onUpScale = targetTransform->LocalScale();
}

void ButtonScaleTransition::WhenEnabled() {
    // Whoever was disabled half shrunk comes back at full size, as WhenDisabled stops the tween
    // where it is.
    if (lockScale) targetTransform->SetLocalScale(onUpScale);
}

void ButtonScaleTransition::WhenDisabled() {
    scaleTween.Kill();
    isDown = false;
}

bool ButtonScaleTransition::IsDisabled() const {
    const auto* const button = Object().Get<Button>();
    return button && !button->IsInteractable();
}

bool ButtonScaleTransition::IsAnimationBlocked() const {
    if (IsDisabled()) return true;
    const ui::IPopupHandler* const top = ui::PopupManager::CurrentPopup();
    // The tutorial is known by the name of the top popup; with another popup above it, it blocks
    // nothing.
    return isBlockedByTutorial && top && top->GetName() == "TutorialPopup";
}

void ButtonScaleTransition::OnPointerDown(const PointerEvent&) {
    if (!IsAnimationBlocked()) ButtonDown();
}

void ButtonScaleTransition::OnPointerClick(const PointerEvent&) {
    // Asks IsDisabled alone, so a click during a tutorial vibrates even where the button stays
    // still.
    if (!IsDisabled()) HapticHelper::VibrateLevel1();
}

void ButtonScaleTransition::ButtonDown() {
    const Vec3 now = targetTransform->LocalScale();
    // A quick second tap must not take a scale on the way back for the resting one.
    if (!lockScale && !isDown && !scaleTween.IsActive()) onUpScale = now;
    isDown = true;
    targetTransform->SetLocalScale(onUpScale);
    // The factors multiply the scale: a button resting at 0.5 shrinks to 0.47 with a factor of
    // 0.94.
    StartScaleTween({now.x * onDownScale.x, now.y * onDownScale.y, now.z * onDownScale.z});
}

// Also when it was blocked meanwhile, or it would stay small.
void ButtonScaleTransition::ButtonUp() {
    // Clearing the flag as it is read makes a release after an exit do nothing, and likewise an
    // exit without a press.
    if (std::exchange(isDown, false)) StartScaleTween(onUpScale);
}

void ButtonScaleTransition::StartScaleTween(Vec3 end) {
    scaleTween.Kill();
    if (tweenDuration <= 0) return targetTransform->SetLocalScale(end);
    scaleTween = ScaleTo(*targetTransform, end, tweenDuration).SetEase(Ease::Linear);
}

void ButtonScaleTransition::Describe(Fields& fields) {
    fields.Add("onDownScale", onDownScale)
        .Add("tweenDuration", tweenDuration)
        .Add("lockScale", lockScale)
        .Add("isBlockedByTutorial", isBlockedByTutorial)
        .Add("overrideTargetTransform", targetTransform);
}

}  // namespace game
