#pragma once

#include "engine/scene/component.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Image;
}

namespace ui {

// The curtain darkens while the content pops up, a little too far and back. The popup closes at once.
class DefaultAnimation final : public engine::Component, public IPopupAnimation {
public:
    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override { return {}; }

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* curtain = nullptr;
    engine::SceneObject* root = nullptr;
    float inCurtainAlpha = 0.75f;
    float inCurtainDuration = 0.12f;
    float inDuration = 0.25f;
};

}  // namespace ui
