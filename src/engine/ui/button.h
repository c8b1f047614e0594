#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/color.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

#include <string>

namespace engine {

class Image;

enum class ButtonState { Normal, Pressed, Disabled };

// Something to press. What it looks like is up to the images below it; the one on its own object, or the one
// that the template names, shows the button's state.
class Button : public Component, public PressListener, public ClickListener, public HoverListener {
public:
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool yes);
    ButtonState State() const { return state; }
    void SetPressedSprite(SpriteRef sprite) { pressedSprite = std::move(sprite); }

    [[nodiscard]] Subscription OnClick(std::function<void()> action) {
        return clicked.Add(std::move(action));
    }
    void Click();

    void WhenCreated() override;
    void WhenDisabled() override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override { Click(); }
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void Describe(Fields& fields) override;

protected:
    // The look follows the state: the sprite for being pressed, if there is one, and the tints.
    virtual void ShowState(ButtonState shown);
    Image* Target() const { return target; }

private:
    void Refresh();

    Image* target = nullptr;
    SpriteRef normalSprite, pressedSprite, disabledSprite;
    // The image's own tint, which those of the states multiply, and what the button last made of it.
    Color ownTint, shownTint;
    SpriteRef shownSprite;
    Color normalTint, pressedTint{0.85f, 0.85f, 0.85f, 1}, disabledTint{0.7f, 0.7f, 0.7f, 0.8f};
    bool interactable = true, isHeld = false, isUnderPointer = false;
    ButtonState state = ButtonState::Normal;
    Listeners<> clicked;
    // An operation that a template binds to the click: of a component of this object, or above it.
    std::string operation;
};

}  // namespace engine
