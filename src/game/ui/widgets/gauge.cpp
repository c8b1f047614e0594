/*
 * Fills a bar and writes its value as text, at once or over time. UpdateGaugeAnim tweens the
 * fraction from where the mask stands; each step moves the mask, may play a tick and turns the
 * fraction back into a whole number for the label. A closing callback runs UpdateGaugeInstantly,
 * so the label ends on the exact value.
 */
#include "game/ui/widgets/gauge.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "resources/sound/qj_sound_helper.h"

#include <cmath>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Leaves out minValue, which the caller adds: half of the range 10 to 30 gives 10, and the label
// shows 20.
int WholeUnits(float fraction, int maxValue, int minValue) {
    return static_cast<int>(std::lrint(fraction * static_cast<float>(maxValue - minValue)));
}

}  // namespace

float Gauge::GetTargetValue(float value, float maxValue, float minValue) {
    // An empty range would divide by zero. Otherwise nothing is clamped: 15 with a maximum of 10
    // gives 1.5.
    if (maxValue == minValue) return value >= maxValue ? 1 : 0;
    return (value - minValue) / (maxValue - minValue);
}

void Gauge::UpdateGaugeInstantly(int value, int maxValue, int minValue, GaugeTextFormat format) {
    gaugeTextFormat = format;
    gaugeMask->SetFillAmount(GetTargetValue(value, maxValue, minValue));
    UpdateText(value, maxValue);
}

void Gauge::UpdateText(int curValue, int maxValue) {
    if (!gaugeText) return;
    gaugeText->SetText(gaugeTextFormat == OnlyCurrentValue ? std::to_string(curValue)
                                                           : fmt::format("{}/{}", curValue, maxValue));
}

Tween Gauge::UpdateGaugeAnim(int value, int maxValue, Sound sound, float duration, int minValue,
                             GaugeTextFormat format) {
    gaugeTextFormat = format;
    // Stopped before the fill is read, or two animations would write to the same mask.
    animation.Kill();
    current = gaugeMask->FillAmount();
    const auto step = [=, this](double fraction) {
        prev = std::exchange(current, static_cast<float>(fraction));
        gaugeMask->SetFillAmount(current);
        if (sound == Sound::Ticks) PlaySound(maxValue, minValue);
        UpdateText(minValue + WholeUnits(gaugeMask->FillAmount(), maxValue, minValue), maxValue);
    };
    // The end is a step of the sequence, so that the caller may set a completion of his own.
    Sequence filling;
    filling.Append(TweenNumber(current, GetTargetValue(value, maxValue, minValue), duration, step))
        .AppendCallback([=, this] { UpdateGaugeInstantly(value, maxValue, minValue, gaugeTextFormat); })
        .SetTarget(Object());
    return animation = filling;
}

void Gauge::PlaySound(int maxValue, int minValue) const {
    // With a range of 10, a step from 0.24 to 0.26 goes from 2 to 3 and ticks; one from 0.26 to
    // 0.34 stays at 3. A step across several units ticks once.
    if (WholeUnits(current, maxValue, minValue) != WholeUnits(prev, maxValue, minValue)) PlayTick();
}

void Gauge::PlayTick() {
    resources::QJSoundHelper::Play("gauge", false, 1, 0.1f);
}

void Gauge::Describe(Fields& fields) {
    fields.Add("gaugeMask", gaugeMask).Add("gaugeText", gaugeText);
}

}  // namespace game
