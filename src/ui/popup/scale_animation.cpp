/*
 * Brings a popup in and out by scaling its root, with an optional fade of the root and a tint of
 * the curtain. The returned task follows the scaling alone, while the fade and the tint run beside
 * it.
 */
#include "ui/popup/scale_animation.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "ui/popup/animation_parts.h"

namespace ui {

using namespace engine;

void ScaleAnimation::WhenCreated() {
    // Without a fade either way no group is added, and both animations skip the opacity.
    if (root && (inFadeRoot || outFadeRoot)) opacityGroup = &root->GetOrAdd<GroupOpacity>();
}

Task<> ScaleAnimation::AnimationIn() {
    DarkenCurtain(curtain, inCurtainAlpha, inCurtainDuration);
    // With no root the task is empty, so nothing waits for the curtain.
    if (!root) return {};
    // Also without a fade: a popup that was kept may have faded out.
    if (opacityGroup) opacityGroup->SetOpacity(inFadeRoot ? 0 : 1);
    if (opacityGroup && inFadeRoot) FadeTo(*opacityGroup, 1, inDuration);
    // Set at each opening, since a kept popup still has the scale that its last closing left.
    root->SetLocalScale(inStartScale);
    return ScaleTo(*root, 1, inDuration).SetEase(inEaseType).AsTask();
}

Task<> ScaleAnimation::AnimationOut() {
    if (curtain) TintTo(*curtain, transparent, outDuration);
    if (!root) return {};
    if (opacityGroup && outFadeRoot) FadeTo(*opacityGroup, 0, outDuration);
    return ScaleTo(*root, outEndScale, outDuration).SetEase(outEaseType).AsTask();
}

void ScaleAnimation::Describe(Fields& fields) {
    fields.Add("curtain", curtain)
        .Add("root", root)
        .Add("inCurtainAlpha", inCurtainAlpha)
        .Add("inCurtainDuration", inCurtainDuration)
        .Add("inStartScale", inStartScale)
        .Add("inDuration", inDuration)
        .Add("inFadeRoot", inFadeRoot)
        .Add("outEndScale", outEndScale)
        .Add("outDuration", outDuration)
        .Add("outFadeRoot", outFadeRoot);
    AddEaseField(fields, "inEaseType", inEaseType);
    AddEaseField(fields, "outEaseType", outEaseType);
}

}  // namespace ui
