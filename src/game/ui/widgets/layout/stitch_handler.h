#pragma once

#include "engine/scene/component.h"

namespace engine {
class LayoutRect;
}

namespace game {

// Stretches the rectangle that carries a stitch's pictures over its parent, each time that it is shown.
class StitchHandler final : public engine::Component {
public:
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* rectTransform = nullptr;
};

}  // namespace game
