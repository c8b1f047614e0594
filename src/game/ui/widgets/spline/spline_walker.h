#pragma once

#include "game/ui/widgets/spline/bezier_spline.h"

namespace game {

enum class SplineWalkerMode { Once, Loop, PingPong };

// Moves its object along a spline.
class SplineWalker final : public engine::Component {
public:
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    void Advance(float step);

    BezierSpline* spline = nullptr;
    float duration = 1;  // of one way
    bool lookForward = false;
    SplineWalkerMode mode = SplineWalkerMode::Once;
    float progress = 0;
    bool goingForward = true;
};

}  // namespace game
