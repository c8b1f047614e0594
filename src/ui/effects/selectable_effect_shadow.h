#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <set>
#include <vector>

namespace engine {
class DropShadow;
class Selectable;
}  // namespace engine

namespace ui {

// Pushes the drop shadows on and below a control's target in while the control is held, within its fade
// duration of game time. It knows the shadows that are there when it is created, and moves only those that
// reach to the right or upwards.
class SelectableEffectShadow final : public engine::Component,
                                     public engine::PressListener,
                                     public engine::HoverListener {
public:
    void ResetDistance();

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void OnPointerEnter(const engine::PointerEvent&) override { Follow(hovered, true); }
    void OnPointerDown(const engine::PointerEvent&) override { Follow(pressed, true); }
    void OnPointerUp(const engine::PointerEvent&) override { Follow(pressed, false); }
    void OnPointerExit(const engine::PointerEvent&) override { Follow(hovered, false); }

private:
    void Follow(bool& flag, bool value);
    bool IsHeld() const { return pressed && hovered; }
    // Both sweep the whole way, in the share of the duration that was still to go.
    engine::Task<> CoDown(size_t shadow);
    engine::Task<> CoUp(size_t shadow);
    // How far it is out, from 0 to 1.
    float ShareOf(size_t shadow) const;
    // Adds the frame's time, and says how much of the sweep has passed.
    float Advance(float& elapsed, float share) const;

    engine::Handle<engine::Selectable> selectableTarget;
    std::vector<engine::Handle<engine::DropShadow>> shadows;
    std::vector<engine::Vec2> baseDistances;
    std::set<size_t> downTweens, upTweens;
    bool hovered = false, pressed = false;
};

}  // namespace ui
