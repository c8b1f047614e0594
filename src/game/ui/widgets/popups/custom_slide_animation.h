#pragma once

#include "engine/motion/tween.h"
#include "ui/popup/slide_animation.h"

namespace engine {
class Image;
}

namespace game {

// The content slides in from a side of the screen over a dark curtain, and bars with it from above and below.
// Each of them is optional, and rests at the anchored position (0, 0).
class CustomSlideAnimation final : public engine::Component, public ui::IPopupAnimation {
public:
    engine::Task<> AnimationIn() override;
    engine::Task<> AnimationOut() override;

    void Describe(engine::Fields& fields) override;

private:
    using DIRECTION = ui::SlideAnimation::DIRECTION;
    enum class Phase { Opening, Closing };
    struct Way {
        float curtainAlpha, curtainDuration;
        engine::Ease easeType;
        float curtainStart = 0, slideStart = 0;
        float duration = 0.4f;
        float amplitude = 1;
        DIRECTION direction = DIRECTION::RANDOM;
    };

    const Way& WayOf(Phase phase) const { return phase == Phase::Opening ? in : out; }
    engine::Task<> PlayFadeAnim(Phase phase);
    engine::Tween Slide(engine::LayoutRect& rect, engine::Vec2 outside, Phase phase) const;
    engine::Vec2 GetTargetPosition(DIRECTION direction) const;

    engine::Image* curtain = nullptr;
    engine::LayoutRect* root = nullptr;
    engine::LayoutRect* topSlideRoot = nullptr;
    engine::LayoutRect* bottomSlideRoot = nullptr;
    Way in{.curtainAlpha = 0.8f, .curtainDuration = 0.125f, .easeType = engine::Ease::OutBack};
    Way out{
        .curtainAlpha = 0, .curtainDuration = 0.15f, .easeType = engine::Ease::InBack, .curtainStart = 0.2f};
};

}  // namespace game
