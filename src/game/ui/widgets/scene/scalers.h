#pragma once

#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace game {

// Pulses while it is shown, between the scale that it has then and 1.1.
class InfiniteScaler final : public engine::Component {
public:
    void WhenEnabled() override;
    void WhenDisabled() override { tween.Kill(); }

private:
    engine::Tween tween;
};

// Pops in from nothing each time that it is shown, to the scale that it was made with.
class ScaleOnActivate final : public engine::Component {
public:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override { tween.Kill(); }
    void Describe(engine::Fields& fields) override;

private:
    float duration = 0.25f;
    engine::Ease ease = engine::Ease::OutBack;
    engine::Vec3 orgScale;
    engine::Tween tween;
};

}  // namespace game
