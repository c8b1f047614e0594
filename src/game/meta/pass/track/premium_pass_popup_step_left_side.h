#pragma once

#include "engine/scene/component.h"
#include "game/meta/pass/track/shown_step.h"

namespace engine {
class Animator;
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// A row's number, or the star of a start step, and the lock of a premium one.
class PremiumPassPopupStepLeftSide final : public engine::Component {
public:
    void Init(ShownStep shown);
    void AnimPremiumUnlock();

    void Describe(engine::Fields& fields) override;

private:
    void SetTier(ShownStep shown);
    void SetLock(const PremiumPassStep& step);

    engine::SceneObject* goStarImage = nullptr;
    engine::TextLabel* tierText = nullptr;
    engine::SceneObject* goLock = nullptr;
    engine::Animator* lockAnimator = nullptr;
    engine::Image* lockBg = nullptr;
    engine::Button* leftSideButton = nullptr;
};

}  // namespace game
