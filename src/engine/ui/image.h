#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"
#include "engine/scene/drawing/sprite_holder.h"

namespace engine {

// Where a partly filled image begins.
enum class FillFrom { Left, Right, Bottom, Top };

// A sprite that fills its object's LayoutRect, or a plain rectangle in its tint until it is given one.
// Touches stop at it unless told otherwise.
class Image final : public Drawable, public SpriteHolder {
public:
    Image() { touchable = true; }

    const SpriteRef& Shown() const override { return sprite; }
    void SetSprite(SpriteRef newSprite) override;
    // By name; an unknown one is reported once and shows nothing.
    void SetSprite(std::string_view name);
    // Makes the rectangle as large as the sprite.
    void UseSpriteSize(float scale = 1);

    // The part that is shown, from 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount);
    void SetFillFrom(FillFrom side) { fillFrom = side; }
    // The sprite keeps its proportions inside the rectangle.
    void SetKeepAspect(bool keep) { keepAspect = keep; }

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void Describe(Fields& fields) override;

private:
    SpriteRef sprite;
    bool missesSprite = false;  // it was given none
    float fillAmount = 1;
    FillFrom fillFrom = FillFrom::Left;
    bool keepAspect = false;
};

}  // namespace engine
