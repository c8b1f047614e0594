/*
 * Slides a popup's content by its anchored position, with {0, 0} as the resting place. A direction
 * becomes a unit step, and the step times the screen's size becomes a position one screen away.
 * The content is tweened from there on the way in and to there on the way out. Without a root both
 * animations end at once.
 */
#include "ui/popup/slide_animation.h"

#include "engine/core/random.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "ui/popup/animation_parts.h"

namespace ui {

using namespace engine;

Vec2 SlideAnimation::GetPixelSize() const {
    return GetScene().Screen().World().Size();
}

Vec2 SlideAnimation::GetTargetPosition(DIRECTION direction) {
    return StepTowards(direction) * GetPixelSize();
}

Vec2 SlideAnimation::StepTowards(DIRECTION direction) {
    using enum DIRECTION;
    // The drawn number is cast straight to the enumeration, so the four directions have to keep
    // the values 1 to 4, with RANDOM at 0.
    if (direction == RANDOM) direction = static_cast<DIRECTION>(Random::Shared().Next(1, 5));
    switch (direction) {
        case LEFT:
            return {-1, 0};
        case RIGHT:
            return {1, 0};
        case UP:
            return {0, 1};
        case DOWN:
            return {0, -1};
        default:
            return {};
    }
}

Task<> SlideAnimation::AnimationIn() {
    if (!root) return {};
    root->SetAnchoredPosition(GetTargetPosition(inDirection));
    return MoveAnchored(*root, {0, 0}, inDuration).SetEase(inEaseType).AsTask();
}

Task<> SlideAnimation::AnimationOut() {
    // The content can be destroyed while the tween is awaited. A Handle can be tested again after
    // that, which the plain root pointer cannot.
    const Handle<LayoutRect> content = root;
    if (!content) co_return;
    content->SetAnchoredPosition({0, 0});
    co_await MoveAnchored(*content, GetTargetPosition(outDirection), outDuration).SetEase(outEaseType);
    // Not when the tween completes: a frame is drawn between that and the hiding of the popup.
    if (content) content->SetAnchoredPosition({0, 0});
}

void SlideAnimation::AddDirectionField(Fields& fields, std::string_view name, DIRECTION& direction) {
    using enum DIRECTION;
    fields.Choice(name, direction,
                  {{"random", RANDOM}, {"left", LEFT}, {"right", RIGHT}, {"up", UP}, {"down", DOWN}});
}

void SlideAnimation::Describe(Fields& fields) {
    fields.Add("root", root).Add("inDuration", inDuration).Add("outDuration", outDuration);
    AddDirectionField(fields, "inDirection", inDirection);
    AddDirectionField(fields, "outDirection", outDirection);
    AddEaseField(fields, "inEaseType", inEaseType);
    AddEaseField(fields, "outEaseType", outEaseType);
}

}  // namespace ui
