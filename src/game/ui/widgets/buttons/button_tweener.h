#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "engine/scene/touch_events.h"

namespace game {

// Shrinks its object while it is pressed and vibrates on a click, whether or not it is a button. Switch the
// component off for something that is not to be pressed for now.
class ButtonTweener final : public engine::Component,
                            public engine::PressListener,
                            public engine::ClickListener,
                            public engine::HoverListener {
public:
    // From now on it rests at that multiple of the scale that it was made with.
    void ChangeScale(float targetScale);
    // Only kept; it changes nothing here.
    bool UseOnReleaseInsteadOfOnUp() const { return useOnReleaseInsteadOfOnUp; }
    void InternalSetUseOnReleaseInsteadOfOnUp(bool state) { useOnReleaseInsteadOfOnUp = state; }

    void OnPointerDown(const engine::PointerEvent&) override;
    void OnPointerUp(const engine::PointerEvent&) override { TweenButton(onUpScale); }
    void OnPointerClick(const engine::PointerEvent&) override;
    void OnPointerEnter(const engine::PointerEvent&) override {}
    void OnPointerExit(const engine::PointerEvent&) override;

    void WhenCreated() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void TweenButton(engine::Vec3 tweenTargetScale);

    float scaleDownRatio = 0.94f;
    float duration = 0.01f;
    engine::Ease ease = engine::Ease::Linear;
    bool isUnscaled = true;
    bool releasesOnExit = false;
    bool ignoreVibration = false;
    bool resetsWhenHidden = true;
    bool useOnReleaseInsteadOfOnUp = false;
    engine::Vec3 originScale, onUpScale;
    engine::Tween tween;
};

}  // namespace game
