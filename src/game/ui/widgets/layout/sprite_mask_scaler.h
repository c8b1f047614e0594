#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

namespace game {

// Scales a mask by the size of its parent's rectangle. Once, when it is made.
class SpriteMaskScaler final : public engine::Component {
public:
    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    float maskSize = 100;
};

}  // namespace game
