#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

namespace engine {
class TextLabel;
}

namespace tools {

// The outline of one of the camera's areas, with its number.
class CameraView final : public engine::Component {
public:
    void Initialize(int index);
    void SetRect(const engine::Rect& area);
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* indexText = nullptr;
};

}  // namespace tools
