#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

namespace game {

// The press feedback of the screens' buttons: they shrink under the finger and vibrate on a click. One that
// can't be pressed stays still, and all stay as large as they are while a tutorial is shown, unless the
// template says otherwise. It stands before the button in its template: that may close the screen.
class ButtonScaleTransition final : public engine::Component,
                                    public engine::PressListener,
                                    public engine::ClickListener,
                                    public engine::HoverListener {
public:
    float TweenDuration() const { return tweenDuration; }

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override { ButtonUp(); }
    void OnPointerClick(const engine::PointerEvent&) override;
    void OnPointerEnter(const engine::PointerEvent&) override {}
    void OnPointerExit(const engine::PointerEvent&) override { ButtonUp(); }

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    bool IsDisabled() const;
    bool IsAnimationBlocked() const;
    void ButtonDown();
    void ButtonUp();
    void StartScaleTween(engine::Vec3 end);

    engine::Vec3 onDownScale{0.94f, 0.94f, 0.94f};  // factors
    float tweenDuration = 0.05f;
    bool lockScale = true;  // off: it rests at whatever scale it has when it is pressed
    bool isBlockedByTutorial = true;
    engine::SceneObject* targetTransform = nullptr;  // the own object, unless the template names another
    engine::Vec3 onUpScale;
    bool isDown = false;
    engine::Tween scaleTween;
};

}  // namespace game
