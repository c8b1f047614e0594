#pragma once

#include "engine/motion/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
class LayoutRect;
}  // namespace engine

namespace game {

// A bar that is filled from 0 to 1, with an indicator on the fill's edge that shrinks away towards both ends.
class GaugeHandler final : public engine::Component {
public:
    enum class Change { Animated, Instant };

    float FillAmount() const;
    void SetFillAmount(float fill);
    // A rising value is eased towards, a falling one is set. Switched off, it takes only instant changes.
    void UpdateGauge(float value, Change change = Change::Animated);

    void Describe(engine::Fields& fields) override;

private:
    void UpdateIndicatorPosition(float fill);
    engine::Task<> FillUp();

    engine::Image* gaugeForeground = nullptr;
    engine::LayoutRect* gaugeIndicator = nullptr;  // anchored at the left of the track
    float sideCurveEnd = 0.04f;
    engine::Curve sideSmoothCurve{{{0, 0}, {1, 1}}};
    float gaugeValueTarget = 0;
    engine::RoutineId filling = 0;
};

}  // namespace game
