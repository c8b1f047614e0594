/*
 * Shows a bubble at a point, lets it stay for a while, and fades it out again. Show places it and
 * sets its sorting, then starts the motion, whose end calls Hide. A tap, the blocker or the timer
 * all close it through Hide. The blocker is set up and hidden under this object's id, and the data
 * waits in the bubble until a tap hands it to the listeners.
 */
#include "game/social/ranking/hover_bubble.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/ui_blocker.h"

namespace game {

using namespace engine;

namespace {

constexpr int bubbleOrderAboveCanvas = 100;
constexpr double bubblePopSeconds = 0.2, bubbleStaySeconds = 2;

}  // namespace

void HoverBubble::ShowWithData(Position position, ui::AnyValue newData) {
    data = std::move(newData);
    Show(position);
}

void HoverBubble::Show(Position position) {
    Init(position);
    DoAppear();
}

void HoverBubble::Init(Position position) {
    const Canvas* parent = Extensions::GetComponentInParentRecursive<Canvas>(Object());
    // Its own sorting only makes sense relative to a parent canvas, so without one the override is
    // turned off.
    canvas->SetOverrideSorting(parent != nullptr);
    if (parent) {
        canvas->SetSortingLayer(parent->SortingLayer());
        canvas->SetSortingOrder(parent->SortingOrder() + bubbleOrderAboveCanvas);
    }
    // Starts unseen, so that the fade in DoAppear has something to fade from.
    canvasGroup->SetOpacity(0);
    canvasGroup->SetTouchable(true);
    if (position) {
        // The world position comes first, because the shift is then added in local units to
        // wherever that put the bubble.
        scaleRoot->SetWorldPosition(*position);
        scaleRoot->SetLocalPosition(scaleRoot->LocalPosition() + shift);
    }
    if (blocker.empty()) return;
    // One order below the bubble: under a canvas of order 5 the bubble gets 105 and the blocker
    // 104, which still covers the canvas.
    UIBlocker::Setup(
        blocker, Object().Id(), [this] { Hide(); }, canvas->SortingLayer(), canvas->SortingOrder() - 1);
}

void HoverBubble::DoAppear() {
    Object().SetActive(true);
    // The pop takes 0.2 seconds and the stay 2, so Hide comes about 2.2 seconds after the start.
    PunchAndFade(0.05f, 1).AppendInterval(bubbleStaySeconds).OnComplete([this] { Hide(); });
}

void HoverBubble::Hide() {
    // Done even if the bubble is already off, so the blocker does not outlast it.
    UIBlocker::Hide(Object().Id());
    if (Object().IsSwitchedOn()) DoDisappear();
}

void HoverBubble::DoDisappear() {
    // A bubble that is fading out takes no more taps.
    canvasGroup->SetTouchable(false);
    PunchAndFade(0.1f, 0).OnComplete([this] { Object().SetActive(false); });
}

// It ends whatever was under way: a disappearing that went on would switch off a bubble that is shown again.
Sequence HoverBubble::PunchAndFade(float strength, float opacity) {
    motion.Kill();
    // A punch cut short may leave the root at an odd scale, from which the next one would start.
    scaleRoot->SetLocalScale(1);
    Sequence sequence;
    sequence.Append(PunchScale(*scaleRoot, {strength, strength, strength}, bubblePopSeconds, 1, 1))
        .Join(FadeTo(*canvasGroup, opacity, bubblePopSeconds))
        .SetTarget(Object());
    motion = sequence;
    return sequence;
}

void HoverBubble::OnClickBubbleInternal() {
    Hide();
    // The data is taken out before the listeners run, so one that shows the bubble again with new
    // data does not lose it.
    clickListeners.Call(std::exchange(data, {}));
}

void HoverBubble::WhenDisabled() {
    UIBlocker::Hide(Object().Id());
}

void HoverBubble::Describe(Fields& fields) {
    fields.Add("scaleRoot", scaleRoot)
        .Add("canvasGroup", canvasGroup)
        .Add("canvas", canvas)
        .Add("blocker", blocker)
        .Add("shift", shift)
        .Operation("OnClickBubble", [this] { OnClickBubbleInternal(); });
}

}  // namespace game
