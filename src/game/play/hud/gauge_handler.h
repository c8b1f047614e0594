#pragma once

#include "engine/core/listeners.h"
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

namespace engine {
class LayoutRect;
}  // namespace engine

namespace game {

class SlicedFilledImage;

// A bar that is filled from 0 to 1, with an indicator on the fill's edge that shrinks away towards both ends.
class GaugeHandler final : public engine::Component {
public:
    enum class Change { Animated, Instant };

    float FillAmount() const;
    void SetFillAmount(float fill);
    // A rising value is eased towards, a falling one is set. Switched off, it takes only instant changes.
    void UpdateGauge(float value, Change change = Change::Animated);

    void WhenEnabled() override;
    void WhenDisabled() override { fillChanges.Cancel(); }
    void Describe(engine::Fields& fields) override;

private:
    void UpdateIndicatorPosition(float fill);
    engine::Task<> FillUp();

    SlicedFilledImage* gaugeForeground = nullptr;
    engine::LayoutRect* gaugeIndicator = nullptr;  // anchored at the left of the track
    float sideCurveEnd = 0.04f;
    engine::Curve sideSmoothCurve{{{0, 0}, {1, 1}}};
    float gaugeValueTarget = 0;
    engine::RoutineId filling = 0;
    engine::Subscription fillChanges;
};

}  // namespace game
