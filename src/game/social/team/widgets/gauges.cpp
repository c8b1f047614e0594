#include "game/social/team/widgets/gauges.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"

#include <cmath>

#include <fmt/format.h>

namespace game::troupel {

using namespace engine;

Tween Gauge::UpdateGauge(float value, Filling filling) {
    animation.Kill();
    if (filling == Filling::Instant) {
        gaugeMask->SetFillAmount(value);
        return {};
    }
    animation = TweenNumber(gaugeMask->FillAmount(), GetValue(value), 0.5,
                            [this](double amount) { gaugeMask->SetFillAmount(static_cast<float>(amount)); });
    return animation.SetTarget(Object());
}

void Gauge::Describe(Fields& fields) {
    fields.Add("gaugeMask", gaugeMask).Add("minValue", minValue).Add("maxValue", maxValue);
}

Tween GaugeWithText::UpdateGauge(int value, int newMaxValue, Filling filling, float duration) {
    animation.Kill();
    maxValue = newMaxValue;
    if (maxValue == 0) {
        fillImage->SetFillAmount(0);
        UpdateText(0, 0);
        return {};
    }
    if (filling == Filling::Instant) {
        Show(value);
        return {};
    }
    animation = TweenNumber(current, value, duration, [this](double step) { Show(step); });
    return animation.SetTarget(Object());
}

void GaugeWithText::Show(double value) {
    current = value;
    fillImage->SetFillAmount(static_cast<float>(current / maxValue));
    UpdateText(static_cast<int>(std::lrint(current)), maxValue);
}

void GaugeWithText::UpdateText(int curValue, int shownMaxValue) {
    gaugeText->SetText(fmt::format("{}/{}", curValue, shownMaxValue));
}

bool GaugeWithText::IsFull() const {
    return std::abs(maxValue - current) <= 1e-6 * std::abs(maxValue);
}

void GaugeWithText::Describe(Fields& fields) {
    fields.Add("fillImage", fillImage).Add("gaugeText", gaugeText);
}

}  // namespace game::troupel
