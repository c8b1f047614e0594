/*
 * Shrinks its own object on a press and lets it return to `onUpScale` on release. Both ways run
 * through TweenButton, which settles the running tween before it starts the next. `originScale`
 * stays as it was at creation, while ChangeScale may move `onUpScale`.
 */
#include "game/ui/widgets/buttons/button_tweener.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "game/ui/widgets/haptic_helper.h"
#include "ui/popup/animation_parts.h"

namespace game {

using namespace engine;

void ButtonTweener::WhenCreated() {
    // One small axis is enough: a layout of (0.05, 1, 1) rests at (1, 1, 1), while (0.5, 0.5, 1)
    // rests as it is.
    originScale = Object().LocalScale();
    // It was laid out to grow into sight.
    onUpScale = originScale.x < 0.1f || originScale.y < 0.1f ? Vec3(1, 1, 1) : originScale;
}

void ButtonTweener::ChangeScale(float targetScale) {
    // Taken from `originScale`, so calls don't add up: 2 and then 1.5 leaves it at 1.5 times.
    onUpScale = originScale * targetScale;
    Object().SetLocalScale(onUpScale);
}

void ButtonTweener::OnPointerDown(const PointerEvent&) {
    tween.Kill();
    // Starting from the resting scale keeps quick presses from shrinking it further each time.
    Object().SetLocalScale(onUpScale);
    TweenButton(onUpScale * scaleDownRatio);
}

void ButtonTweener::OnPointerExit(const PointerEvent&) {
    if (releasesOnExit) TweenButton(onUpScale);
}

void ButtonTweener::OnPointerClick(const PointerEvent&) {
    if (!ignoreVibration) HapticHelper::VibrateLevel1();
}

void ButtonTweener::TweenButton(Vec3 tweenTargetScale) {
    // Goes to the running tween's end instead of stopping midway, so the next starts from a
    // settled scale.
    tween.Complete(Callbacks::Skip);
    if (duration <= 0) return Object().SetLocalScale(tweenTargetScale);
    tween = ScaleTo(Object(), tweenTargetScale, duration).SetEase(ease, 1.2, 0.15);
    if (isUnscaled) tween.SetUnscaled();
}

void ButtonTweener::WhenDisabled() {
    // Ends the tweens of the whole object, not just the one kept in `tween`.
    Tweens::KillTarget(Object());
    if (resetsWhenHidden) Object().SetLocalScale(onUpScale);
}

void ButtonTweener::Describe(Fields& fields) {
    fields.Add("scaleDownRatio", scaleDownRatio)
        .Add("duration", duration)
        .Add("unscaled", isUnscaled)
        .Add("releasesOnExit", releasesOnExit)
        .Add("resetsWhenHidden", resetsWhenHidden)
        .Add("ignoreVibration", ignoreVibration);
    ui::AddEaseField(fields, "ease", ease);
}

}  // namespace game
