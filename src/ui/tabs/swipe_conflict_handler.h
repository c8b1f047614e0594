#pragma once

#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <optional>

namespace ui {

// Beside a scroll view in a tab: a drag that begins sideways goes to the nearest listener above, the swiper,
// and the scroll view stands still meanwhile. A TableView does so by itself.
class SwipeConflictHandler : public engine::Component, public engine::DragListener {
public:
    void OnPotentialDrag(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsHorizontalSwipe(const engine::PointerEvent& event) const;
    void Pass(void (engine::DragListener::*step)(const engine::PointerEvent&),
              const engine::PointerEvent& event) const;

    // How much more sideways than upwards a drag has to go.
    float dragSensitivity = 0.1f;
    // The latest of the sideways drag that is under way.
    std::optional<engine::PointerEvent> swipe;
};

}  // namespace ui
