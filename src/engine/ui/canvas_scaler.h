#pragma once

#include "engine/graphics/units.h"
#include "engine/scene/component.h"

namespace engine {

// Gives a canvas measures of its own: its rectangle fills the screen, and at least the reference resolution
// is visible. Its parent stands in the middle of the screen and is not scaled.
class CanvasScaler final : public Component {
public:
    void SetReferenceResolution(Vec2 size);

    void WhenCreated() override { Fit(); }
    void LateEachFrame() override { Fit(); }
    void Describe(Fields& fields) override;

private:
    void Fit();

    Vec2 referenceResolution = designSize;
};

}  // namespace engine
