#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace engine {
class LayoutGroup;
class LayoutRect;
}  // namespace engine

namespace game {

// Arranges its layouts anew, in their order, a frame after it is shown.
class LayoutSizeUpdater final : public engine::Component {
public:
    void WhenEnabled() override { StartRoutine(ArrangeLater()); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> ArrangeLater();

    std::vector<engine::LayoutGroup*> layouts;
};

// Scales a mask by the size of its parent's rectangle. Once, when it is made.
class SpriteMaskScaler final : public engine::Component {
public:
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    float maskSize = 100;
};

// Stretches the rectangle that carries a stitch's pictures over its parent, each time that it is shown.
class StitchHandler final : public engine::Component {
public:
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* rectTransform = nullptr;
};

}  // namespace game
