/*
 * Fills a bar and keeps an indicator on the edge of the fill. UpdateGauge stores the target and
 * either sets it at once or leaves it to the FillUp routine, which closes the gap frame by frame.
 * The indicator follows both SetFillAmount and, while the component is enabled, the image's own
 * change signal.
 */
#include "game/play/hud/gauge_handler.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/ui/widgets/scene/sliced_filled_image.h"

#include <algorithm>

namespace game {

using namespace engine;

float GaugeHandler::FillAmount() const {
    return gaugeForeground->FillAmount();
}

void GaugeHandler::SetFillAmount(float fill) {
    gaugeForeground->SetFillAmount(fill);
    UpdateIndicatorPosition(FillAmount());
}

void GaugeHandler::UpdateGauge(float value, Change change) {
    gaugeValueTarget = std::clamp(value, 0.f, 1.f);
    if (change == Change::Instant) return SetFillAmount(gaugeValueTarget);
    // One routine is enough: it reads the target anew in each frame, so a later value simply
    // redirects it.
    if (IsActive() && !IsRunning(filling)) filling = StartRoutine(FillUp());
}

Task<> GaugeHandler::FillUp() {
    constexpr double speed = 10;
    // A falling target makes the difference negative, so the loop is skipped and the value is set
    // below.
    while (gaugeValueTarget - FillAmount() > 0.01f) {
        // At 60 frames a second the step is 10/60, a sixth of the gap: from 0 towards 0.6 the
        // first frame reaches 0.1. The limit of 1 keeps a long frame from overshooting.
        const auto step = static_cast<float>(std::min(FrameLoop::Current().DeltaTime() * speed, 1.0));
        SetFillAmount(FillAmount() + (gaugeValueTarget - FillAmount()) * step);
        co_await FrameAfterThis();
    }
    SetFillAmount(gaugeValueTarget);
}

void GaugeHandler::UpdateIndicatorPosition(float fill) {
    const LayoutRect* const track = gaugeIndicator->Object().Parent()->Rect();
    if (!track) return;
    gaugeIndicator->SetAnchoredPosition(
        {std::max(track->Size().x, 0.f) * fill, gaugeIndicator->AnchoredPosition().y});
    const float toEnd = std::min(fill, 1 - fill);
    // With an end of 0.04, a fill of 0.02 or 0.98 reads the curve at 0.5. From 0.04 to 0.96 the
    // indicator has its full size.
    const float scale =
        toEnd < sideCurveEnd ? static_cast<float>(sideSmoothCurve.At(toEnd / sideCurveEnd)) : 1;
    gaugeIndicator->Object().SetLocalScale({scale, scale, 1});
}

void GaugeHandler::WhenEnabled() {
    fillChanges =
        gaugeForeground->OnFillAmountChange().Add([this](float fill) { UpdateIndicatorPosition(fill); });
}

void GaugeHandler::Describe(Fields& fields) {
    fields.Add("gaugeForeground", gaugeForeground)
        .Add("gaugeIndicator", gaugeIndicator)
        .Add("sideCurveEnd", sideCurveEnd);
}

}  // namespace game
