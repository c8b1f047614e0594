/*
 * Opens and closes a popup by tinting its curtain and scaling its content. AnimationIn hides the
 * content for a frame and then plays the values of in; AnimationOut lets the event icon leave
 * first and then plays those of out. Both use PlayFadeAnim, which joins the parts that exist into
 * one sequence and returns it as a task.
 */
#include "game/ui/widgets/popups/custom_scale_animation.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/popups/popup_event_icon.h"
#include "ui/popup/animation_parts.h"

namespace game {

using namespace engine;

Task<> CustomScaleAnimation::AnimationIn() {
    // Out of sight for the frame in which its layouts and texts settle.
    if (root) root->SetLocalScale(0.001f);
    if (curtain) curtain->SetTint(transparent);
    co_await NextFrame();
    // The swelling starts here, by default from 0.98 to 1, with OutBack going past 1 before it
    // settles.
    if (root) root->SetLocalScale(inStartScale);
    co_await PlayFadeAnim(in, inCurtainAlpha, 1);
}

Task<> CustomScaleAnimation::AnimationOut() {
    co_await NextFrame();
    if (popupEventIcon) co_await popupEventIcon->AnimationOut();
    // With the default durations of 0 this is over at once; the scale stops just above zero.
    co_await PlayFadeAnim(out, 0, 0.00001f);
}

// Goes on in the frame after the last picture.
Task<> CustomScaleAnimation::PlayFadeAnim(Way way, float curtainAlpha, float scale) {
    Sequence both;
    both.SetTarget(Object());
    // Both delays count from the start of the sequence, not from the other part's end, so by
    // default curtain and content run together.
    if (curtain)
        both.Insert(way.beforeCurtainDelay,
                    TintTo(*curtain, black.WithAlpha(curtainAlpha), way.curtainDuration));
    if (root)
        both.Insert(way.afterCurtainDelay,
                    ScaleTo(*root, scale, way.duration).SetEase(way.easeType, way.amplitude));
    return both.AsTask();
}

void CustomScaleAnimation::Describe(Fields& fields) {
    // The delay before the curtain can be set for closing only, the one before the content for
    // opening only; the other two stay 0.
    fields.Add("curtain", curtain)
        .Add("root", root)
        .Add("popupEventIcon", popupEventIcon)
        .Add("inCurtainAlpha", inCurtainAlpha)
        .Add("inCurtainDuration", in.curtainDuration)
        .Add("inAfterCurtainDelay", in.afterCurtainDelay)
        .Add("inStartScale", inStartScale)
        .Add("inDuration", in.duration)
        .Add("inAmplitude", in.amplitude)
        .Add("outCurtainDuration", out.curtainDuration)
        .Add("outBeforeCurtainDelay", out.beforeCurtainDelay)
        .Add("outDuration", out.duration)
        .Add("outAmplitude", out.amplitude);
    ui::AddEaseField(fields, "inEaseType", in.easeType);
    ui::AddEaseField(fields, "outEaseType", out.easeType);
}

}  // namespace game
