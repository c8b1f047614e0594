/*
 * Slides a popup's content and its upper and lower bars in or out over a tinted curtain.
 * AnimationIn and AnimationOut differ in the phase they hand to PlayFadeAnim: WayOf picks the
 * timings for it, and Slide decides which end of the path lies outside. The parts run as one
 * sequence, after which the content is active at scale 1 and the bars are back at rest.
 */
#include "game/ui/widgets/popups/custom_slide_animation.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "ui/popup/animation_parts.h"

namespace game {

using namespace engine;

Task<> CustomSlideAnimation::AnimationIn() {
    if (curtain) curtain->SetTint(black.WithAlpha(in.curtainAlpha));
    return PlayFadeAnim(Phase::Opening);
}

Task<> CustomSlideAnimation::AnimationOut() {
    return PlayFadeAnim(Phase::Closing);
}

Task<> CustomSlideAnimation::PlayFadeAnim(Phase phase) {
    const Way& way = WayOf(phase);
    Sequence all;
    all.SetTarget(Object());
    if (curtain)
        all.Insert(way.curtainStart,
                   TintTo(*curtain, black.WithAlpha(way.curtainAlpha), way.curtainDuration));
    if (root) {
        // Without a duration the content appears or vanishes right away, while the curtain may
        // still be fading.
        if (way.duration == 0) root->Object().SetActive(phase == Phase::Opening);
        all.Insert(way.slideStart, Slide(*root, GetTargetPosition(way.direction), phase));
    }
    // A bar travels its own height: one of 120 opens from (0, 120) to (0, 0).
    if (topSlideRoot) all.Insert(way.slideStart, Slide(*topSlideRoot, {0, topSlideRoot->Size().y}, phase));
    if (bottomSlideRoot)
        all.Insert(way.slideStart, Slide(*bottomSlideRoot, {0, -bottomSlideRoot->Size().y}, phase));
    // The reset below has to wait for the tweens, or closing bars would jump back into view.
    co_await all;

    // The content's position is not reset: after closing it stays outside until the next Slide
    // places it.
    if (root) {
        root->Object().SetActive(true);
        root->Object().SetLocalScale(1);
    }
    for (LayoutRect* bar : {topSlideRoot, bottomSlideRoot}) {
        if (bar) bar->SetAnchoredPosition({});
    }
}

Tween CustomSlideAnimation::Slide(LayoutRect& rect, Vec2 outside, Phase phase) const {
    const bool opens = phase == Phase::Opening;
    const Way& way = WayOf(phase);
    // Set while the sequence is being built, not when slideStart is reached, so an opening
    // rectangle waits outside during the delay.
    rect.SetAnchoredPosition(opens ? outside : Vec2());
    return MoveAnchored(rect, opens ? Vec2() : outside, way.duration).SetEase(way.easeType, way.amplitude);
}

Vec2 CustomSlideAnimation::GetTargetPosition(DIRECTION direction) const {
    // A step of (-1, 0) on a screen of 10 by 20 gives (-12, 0); the extra fifth applies sideways
    // only.
    return ui::SlideAnimation::StepTowards(direction) * GetScene().Screen().World().Size() * Vec2{1.2f, 1};
}

void CustomSlideAnimation::Describe(Fields& fields) {
    // The delay fields set in.slideStart and out.curtainStart; in.curtainStart, out.slideStart and
    // out.curtainAlpha have no field and stay 0.
    fields.Add("curtain", curtain)
        .Add("root", root)
        .Add("topSlideRoot", topSlideRoot)
        .Add("bottomSlideRoot", bottomSlideRoot)
        .Add("inCurtainAlpha", in.curtainAlpha)
        .Add("inCurtainDuration", in.curtainDuration)
        .Add("inAfterCurtainDelay", in.slideStart)
        .Add("inDuration", in.duration)
        .Add("inAmplitude", in.amplitude)
        .Add("outCurtainDuration", out.curtainDuration)
        .Add("outBeforeCurtainDelay", out.curtainStart)
        .Add("outDuration", out.duration)
        .Add("outAmplitude", out.amplitude);
    ui::SlideAnimation::AddDirectionField(fields, "inDirection", in.direction);
    ui::SlideAnimation::AddDirectionField(fields, "outDirection", out.direction);
    ui::AddEaseField(fields, "inEaseType", in.easeType);
    ui::AddEaseField(fields, "outEaseType", out.easeType);
}

}  // namespace game
