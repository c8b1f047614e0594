#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "ui/popup/popup_handler.h"

namespace engine {
class Image;
}

namespace game {

class PopupEventIcon;

// How most popups open: the curtain darkens while the content swells and settles. They close at once unless
// the template gives that a time. Curtain and content are both optional.
class CustomScaleAnimation final : public engine::Component, public ui::IPopupAnimation {
public:
    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override;

    void Describe(engine::Fields& fields) override;

private:
    // Opening, or closing.
    struct Way {
        float curtainDuration, duration;
        engine::Ease easeType;
        float amplitude;
        float afterCurtainDelay = 0;
        float beforeCurtainDelay = 0;
    };

    engine::Task<> PlayFadeAnim(Way way, float curtainAlpha, float scale);

    engine::Image* curtain = nullptr;
    engine::SceneObject* root = nullptr;
    PopupEventIcon* popupEventIcon = nullptr;
    float inCurtainAlpha = 0.75f;
    float inStartScale = 0.98f;
    Way in{0.25f, 0.25f, engine::Ease::OutBack, 10};
    Way out{0, 0, engine::Ease::InBack, 1};
};

}  // namespace game
