#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game::troupel {

enum class Filling { Animated, Instant };

// A bar whose picture is filled only between two marks.
class Gauge final : public engine::Component {
public:
    // From 0 to 1. Only an animated one is mapped between the marks, and gives a tween.
    engine::Tween UpdateGauge(float value, Filling filling);
    float GetValue(float value) const { return minValue + (maxValue - minValue) * value; }

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* gaugeMask = nullptr;
    float minValue = 0, maxValue = 1;
    engine::Tween animation;
};

// A bar that counts: "3/5".
class GaugeWithText final : public engine::Component {
public:
    // From the value that it shows, in place of a running animation.
    engine::Tween UpdateGauge(int value, int newMaxValue, Filling filling, float duration = 0.5f);
    void UpdateText(int curValue, int shownMaxValue);
    int MaxValue() const { return maxValue; }
    bool IsFull() const;

    void Describe(engine::Fields& fields) override;

private:
    void Show(double value);

    engine::Image* fillImage = nullptr;
    engine::TextLabel* gaugeText = nullptr;
    double current = 0;
    int maxValue = 0;
    engine::Tween animation;
};

}  // namespace game::troupel
