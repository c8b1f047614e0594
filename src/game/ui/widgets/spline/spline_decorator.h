#pragma once

#include "game/ui/widgets/spline/bezier_spline.h"

#include <string>
#include <vector>

namespace game {

// Places objects at even distances along a spline, as its own children.
class SplineDecorator final : public engine::Component {
public:
    void Build();
    void Clear();

    void Describe(engine::Fields& fields) override;

private:
    BezierSpline* spline = nullptr;
    std::vector<std::string> items;  // templates
    int frequency = 1;               // passes over the items
    bool lookForward = false;
    engine::Vec3 offset;
};

}  // namespace game
