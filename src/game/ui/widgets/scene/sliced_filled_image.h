#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"

namespace game {

// A sliced sprite over its object's rectangle, shown up to a fraction: the rest is cut off, not squeezed.
// Without a sprite it is a plain rectangle in its tint.
class SlicedFilledImage final : public engine::Drawable {
public:
    // The way in which it grows.
    enum class FillDirection { Right, Left, Up, Down };

    engine::SpriteRef sprite;
    engine::SpriteRef overrideSprite;  // drawn in its place while there is one
    FillDirection fillDirection = FillDirection::Right;
    bool fillCenter = true;  // off: only the borders

    // From 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount);
    // With the new amount.
    engine::Listeners<float>& OnFillAmountChange() { return onFillAmountChange; }

    // The borders are drawn so many times thinner than the sprite has them.
    float PixelsPerUnitMultiplier() const { return pixelsPerUnitMultiplier; }
    void SetPixelsPerUnitMultiplier(float multiplier);

    void Draw(engine::Painter& painter) override;
    engine::Rect Bounds() const override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Rect FilledPart() const;

    float fillAmount = 1;
    float pixelsPerUnitMultiplier = 1;
    engine::Listeners<float> onFillAmountChange;
};

}  // namespace game
