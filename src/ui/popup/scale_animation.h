/*
 * Declares a popup animation with one group of settings for coming in and another for going out.
 * The objects it works on are held as plain pointers, null until something sets them.
 */
#pragma once

#include "engine/motion/ease.h"
#include "engine/scene/component.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Image;
}

namespace ui {

// The content grows in and shrinks out, and may fade meanwhile.
class ScaleAnimation final : public engine::Component, public IPopupAnimation {
public:
    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override;

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Image* curtain = nullptr;
    engine::SceneObject* root = nullptr;
    float inCurtainAlpha = 0.75f;
    float inCurtainDuration = 0.125f;
    engine::Vec3 inStartScale;
    float inDuration = 0.25f;
    engine::Ease inEaseType = engine::Ease::OutBack;
    bool inFadeRoot = false;
    engine::Vec3 outEndScale;
    // Zero by default, against a quarter of a second for inDuration, so going out has no length of
    // its own until this is set.
    float outDuration = 0;
    engine::Ease outEaseType = engine::Ease::Linear;
    bool outFadeRoot = false;
    engine::GroupOpacity* opacityGroup = nullptr;
};

}  // namespace ui
