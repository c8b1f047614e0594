/*
 * Opens a popup by darkening its curtain and scaling its content up from nothing, both at the same
 * time.
 */
#include "ui/popup/default_animation.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "ui/popup/animation_parts.h"

namespace ui {

using namespace engine;

Task<> DefaultAnimation::AnimationIn() {
    DarkenCurtain(curtain, inCurtainAlpha, inCurtainDuration);
    // Without content the curtain still darkens, but there is nothing to wait for.
    if (!root) return {};
    root->SetLocalScale(0);
    Sequence opening;
    // The three shares add up to 1, so 0.25 seconds split into 0.12, 0.08 and 0.05. The task
    // covers the scaling alone; a longer curtain fade runs on after it.
    opening.Append(ScaleTo(*root, 1.02f, 0.48 * inDuration))
        .Append(ScaleTo(*root, 0.995f, 0.32 * inDuration))
        .Append(ScaleTo(*root, 1, 0.2 * inDuration))
        .SetId("Pellory_PopupOpen");
    return opening.AsTask();
}

void DefaultAnimation::Describe(Fields& fields) {
    fields.Add("curtain", curtain)
        .Add("root", root)
        .Add("inCurtainAlpha", inCurtainAlpha)
        .Add("inCurtainDuration", inCurtainDuration)
        .Add("inDuration", inDuration);
}

}  // namespace ui
