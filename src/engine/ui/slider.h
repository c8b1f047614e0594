#pragma once

#include "engine/core/listeners.h"
#include "engine/ui/selectable.h"

namespace engine {

class LayoutRect;
class ScrollView;

// A number in a range, set by a knob that a finger moves from the left of its track to the right.
class Slider final : public Selectable, public DragListener {
public:
    float Value() const { return value; }
    // Both clamp it to the range. Listeners hear of real changes only.
    void SetValue(float newValue);
    void SetValueSilently(float newValue);
    void SetRange(float lowest, float highest);

    [[nodiscard]] Subscription OnChange(Listeners<float>::Listener action) {
        return changed.Add(std::move(action));
    }

    void WhenCreated() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}
    void Describe(Fields& fields) override;

private:
    LayoutRect* knob = nullptr;  // its parent is the track
    float min = 0, max = 1, value = 0;
    Listeners<float> changed;
};

// Shows which part of the content of the vertical scroll view above it is in sight, and moves it when
// dragged.
class ScrollBar final : public Component, public DragListener {
public:
    void WhenCreated() override;
    void LateEachFrame() override;
    void OnPotentialDrag(const PointerEvent& event) override { OnDrag(event); }
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}
    void Describe(Fields& fields) override;

private:
    float ShareInSight() const;

    ScrollView* view = nullptr;
    LayoutRect* knob = nullptr;
};

}  // namespace engine
