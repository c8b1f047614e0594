#include "game/ui/widgets/scene/sliced_filled_image.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/core/comparable.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {

using namespace engine;

namespace {

Sprite ScaledSprite(Sprite sprite, float factor) {
    const Borders own = sprite.slice;
    sprite.size = sprite.size * factor;
    sprite.slice = {own.left * factor, own.top * factor, own.right * factor, own.bottom * factor};
    return sprite;
}

// The four bands around the centre of a sliced sprite. Borders that don't fit shrink together.
std::array<Rect, 4> BorderBands(const Borders& slice, const Rect& area) {
    const auto share = [](float room, float needed) { return needed > room ? room / needed : 1; };
    const float fit = std::min(share(area.width, slice.Width()), share(area.height, slice.Height()));
    const float bottom = area.y + slice.bottom * fit, top = area.Top() - slice.top * fit;
    return {{{area.x, area.y, area.width, slice.bottom * fit},
             {area.x, top, area.width, slice.top * fit},
             {area.x, bottom, slice.left * fit, top - bottom},
             {area.Right() - slice.right * fit, bottom, slice.right * fit, top - bottom}}};
}

}  // namespace

void SlicedFilledImage::SetFillAmount(float amount) {
    amount = foundation::Clamp(amount, 0.0f, 1.0f);
    if (std::exchange(fillAmount, amount) != amount) onFillAmountChange.Call(amount);
}

void SlicedFilledImage::SetPixelsPerUnitMultiplier(float multiplier) {
    pixelsPerUnitMultiplier = foundation::ClampMin(multiplier, 0.01f);
}

Rect SlicedFilledImage::Bounds() const {
    return Object().Rect() ? Object().Rect()->Area() : Rect();
}

Rect SlicedFilledImage::FilledPart() const {
    using enum FillDirection;
    const Rect area = Bounds();
    Rect part = area;
    (fillDirection == Right || fillDirection == Left ? part.width : part.height) *= fillAmount;
    if (fillDirection == Left) part.x = area.Right() - part.width;
    if (fillDirection == Down) part.y = area.Top() - part.height;
    return part;
}

void SlicedFilledImage::Draw(Painter& painter) {
    const SpriteRef& shown = overrideSprite ? overrideSprite : sprite;
    if (!shown) return painter.FillRect(Bounds(), ShadedTint());
    if (fillAmount < 0.001f) return;
    const Sprite scaled = ScaledSprite(*shown, 1 / pixelsPerUnitMultiplier);
    if (fillCenter || !scaled.IsSliced())
        return painter.DrawSprite(scaled, Bounds(), FilledPart(), ShadedTint());
    for (const Rect& band : BorderBands(scaled.slice, Bounds()))
        painter.DrawSprite(scaled, Bounds(), band.Intersection(FilledPart()), ShadedTint());
}

void SlicedFilledImage::Describe(Fields& fields) {
    using enum FillDirection;
    Drawable::Describe(fields);
    fields.Add("sprite", sprite)
        .Add("overrideSprite", overrideSprite)
        .Add("fillCenter", fillCenter)
        .Choice("fillDirection", fillDirection,
                {{"right", Right}, {"left", Left}, {"up", Up}, {"down", Down}})
        .Set<float>("fillAmount", [this](float amount) { SetFillAmount(amount); })
        .Set<float>("pixelsPerUnitMultiplier",
                    [this](float multiplier) { SetPixelsPerUnitMultiplier(multiplier); });
}

}  // namespace game
