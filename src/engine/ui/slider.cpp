/*
 * Ties knobs to numbers through the anchors of their rectangles. Slider turns a finger's place on
 * the track into a clamped value and tells its listeners. ScrollBar keeps no position of its own:
 * it reads the scroll view each frame, and a drag writes to the view.
 */
#include "engine/ui/slider.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_view.h"

#include <algorithm>

namespace engine {

void Slider::SetValue(float newValue) {
    const float before = value;
    SetValueSilently(newValue);
    // Compared after clamping: dragging on past the end of the track calls nobody.
    if (value != before) changed.Call(value);
}

void Slider::SetValueSilently(float newValue) {
    value = std::clamp(newValue, min, max);
    if (knob) knob->SetAnchors({max > min ? (value - min) / (max - min) : 0, 0.5f});
}

void Slider::SetRange(float lowest, float highest) {
    min = lowest;
    // std::clamp needs min <= max, so a reversed range shrinks to its lowest value.
    max = std::max(lowest, highest);
    SetValueSilently(value);
}

void Slider::WhenCreated() {
    Selectable::WhenCreated();
    SetRange(min, max);
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    if (!knob || !IsInteractable()) return;
    const Rect track = knob->Object().Parent()->Rect()->WorldArea();
    // With a track from 100 to 300 and a range of 0 to 10, a finger at 150 gives 2.5.
    if (track.width > 0) SetValue(min + (max - min) * (event.position.x - track.x) / track.width);
}

void Slider::Describe(Fields& fields) {
    Selectable::Describe(fields);
    fields.Add("knob", knob).Add("min", min).Add("max", max).Add("value", value);
}

float ScrollBar::ShareInSight() const {
    const float all = view->Content() ? view->Content()->Size().y : 0, window = view->Viewport().Size().y;
    // A window of 300 over content of 1200 gives 0.25. The floor keeps the knob from vanishing
    // beside very long content.
    return all > window ? std::max(window / all, 0.05f) : 1;
}

void ScrollBar::WhenCreated() {
    view = Object().GetAbove<ScrollView>();
}

void ScrollBar::LateEachFrame() {
    if (!view || !knob) return;
    const float share = ShareInSight(), bottom = view->Fraction().y * (1 - share);
    knob->Object().SetActive(share < 1);
    if (knob->AnchorMin().y != bottom || knob->AnchorMax().y != bottom + share)
        knob->SetAnchors({0, bottom}, {1, bottom + share});
}

void ScrollBar::OnDrag(const PointerEvent& event) {
    if (!view || ShareInSight() >= 1) return;
    const Rect track = Object().Rect()->WorldArea();
    const float share = ShareInSight(), along = (event.position.y - track.y) / track.height;
    // LateEachFrame's formula reversed, with the knob's middle under the finger: at share 0.25,
    // halfway along gives (0.5 - 0.125) / 0.75 = 0.5.
    view->SetFraction({view->Fraction().x, std::clamp((along - share / 2) / (1 - share), 0.f, 1.f)});
}

void ScrollBar::Describe(Fields& fields) {
    fields.Add("knob", knob);
}

}  // namespace engine
