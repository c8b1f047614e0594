#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// A progress bar with its value as text, if the template gives it a label.
class Gauge final : public engine::Component {
public:
    enum class GaugeTextFormat { CurrentValueAndMax, OnlyCurrentValue };
    enum class Sound { Silent, Ticks };
    using enum GaugeTextFormat;

    // The part that is filled. With nothing between minimum and maximum, all or none.
    static float GetTargetValue(float value, float maxValue, float minValue = 0);

    // A running animation goes on, and overwrites it.
    void UpdateGaugeInstantly(int value, int maxValue, int minValue = 0,
                              GaugeTextFormat format = CurrentValueAndMax);
    void UpdateText(int curValue, int maxValue);

    // From where the bar stands, in place of a running animation. The text counts along.
    engine::Tween UpdateGaugeAnim(int value, int maxValue, Sound sound, float duration, int minValue = 0,
                                  GaugeTextFormat format = CurrentValueAndMax);
    engine::Tween AnimIconGauge(int value, int maxValue, int minValue = 0,
                                GaugeTextFormat format = CurrentValueAndMax) {
        return UpdateGaugeAnim(value, maxValue, Sound::Silent, 0.5f, minValue, format);
    }
    engine::Tween AnimPopupGauge(int value, int maxValue, int minValue = 0,
                                 GaugeTextFormat format = CurrentValueAndMax) {
        return UpdateGaugeAnim(value, maxValue, Sound::Ticks, 1.2f, minValue, format);
    }

    void WhenDisabled() override { animation.Kill(); }
    void Describe(engine::Fields& fields) override;
    // Of a bar that fills: ten times a second at most, or it buzzes.
    static void PlayTick();

private:
    // When the last step has passed a whole unit.
    void PlaySound(int maxValue, int minValue) const;

    engine::Image* gaugeMask = nullptr;
    engine::TextLabel* gaugeText = nullptr;
    GaugeTextFormat gaugeTextFormat = CurrentValueAndMax;
    float current = 0, prev = 0;
    engine::Tween animation;
};

}  // namespace game
