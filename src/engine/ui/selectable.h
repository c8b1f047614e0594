#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Drawable;

// Highlighted is under a finger that came down elsewhere; Selected is the control that was pressed last.
enum class ControlState { Normal, Highlighted, Pressed, Selected, Disabled };

// How a control shows its state. SpriteSwap tints in the states for which it has no sprite.
enum class Transition { None, ColorTint, SpriteSwap };

enum class Pace { Fade, Instant };

// The tints of a control's states. They multiply the colour that its target has.
struct ColorBlock {
    Color normal, pressed{0.85f, 0.85f, 0.85f, 1}, disabled{0.7f, 0.7f, 0.7f, 0.8f};
    std::optional<Color> highlighted, selected;  // like normal, unless given
    float multiplier = 1;
    float fadeDuration = 0.08f;  // seconds of the clock

    // Without the multiplier.
    Color Of(ControlState state) const;
};

// What buttons, toggles and text fields share: a state that follows the finger, and its look. The image on
// the own object, or the target that the template names, shows the state.
class Selectable : public Component, public PressListener, public HoverListener, public SelectionListener {
public:
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool yes);
    ControlState State() const { return state; }

    Drawable* Target() const;
    Transition TransitionMode() const { return transition; }
    void SetTransitionMode(Transition mode);
    const ColorBlock& Colors() const { return colors; }
    void SetColors(const ColorBlock& block);
    // These also switch to SpriteSwap.
    void SetPressedSprite(SpriteRef sprite);
    void SetDisabledSprite(SpriteRef sprite);

    // A derived class that has one of these hooks calls this one too.
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void LateEachFrame() override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    bool IsSelectable() const override { return interactable; }
    void OnSelect() override;
    void OnDeselect() override;
    void Describe(Fields& fields) override;

protected:
    explicit Selectable(Transition transition = Transition::ColorTint) : transition(transition) {}

    // Called with each change of the state, and when the control comes into sight.
    virtual void ShowState(ControlState shown, Pace pace);
    // Leads the drawable's shade to the colour, in place of a fade that it is in.
    void CrossFade(Drawable& drawable, Color color, Pace pace);
    // Calls what a template bound to the control: an operation of a component of this object, or above it.
    // One that nobody knows is reported and forgotten.
    void CallUpwards(std::string& operation, std::string_view argument = {});

private:
    struct Fade {
        Handle<Drawable> drawable;
        Color from, to;
        float elapsed = 0;
    };

    ControlState StateNow() const;
    void Refresh();
    void GiveUpSelection();
    // False when the state has no sprite of its own.
    bool SwapSprite(ControlState shown);

    Drawable* target = nullptr;
    Transition transition;
    ColorBlock colors;
    SpriteRef normalSprite, pressedSprite, disabledSprite;
    SpriteRef shownSprite;  // what the control last gave the image
    bool interactable = true, isHeld = false, isUnderPointer = false, isSelected = false;
    ControlState state = ControlState::Normal;
    std::vector<Fade> fades;
};

}  // namespace engine
