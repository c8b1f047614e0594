/*
 * Draws a sprite or a plain rectangle, cut to the filled part. Bounds gives the room, keepAspect
 * may shrink it around its centre, and the fill then cuts that area from one side. Describe goes
 * through the setters for sprite and amount, so templates get the same clamping and the same
 * handling of a missing sprite.
 */
#include "engine/ui/image.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>

namespace engine {

void Image::SetSprite(SpriteRef newSprite) {
    sprite = std::move(newSprite);
    // Tells an image that was given an empty sprite, which draws nothing, from one that was never
    // given any, which draws its tint.
    missesSprite = !sprite;
}

void Image::SetSprite(std::string_view name) {
    SetSprite(GetScene().Assets().sprites.Find(name));
}

void Image::UseSpriteSize(float scale) {
    if (sprite && Object().Rect()) Object().Rect()->SetSize(sprite->size * scale);
}

void Image::SetFillAmount(float amount) {
    fillAmount = std::clamp(amount, 0.0f, 1.0f);
}

Rect Image::Bounds() const {
    if (const LayoutRect* rect = Object().Rect()) return rect->Area();
    // Without a LayoutRect the sprite's own size counts, centred on the object.
    return Rect::Around({0, 0}, sprite ? sprite->size : Vec2());
}

void Image::Draw(Painter& painter) {
    if (missesSprite) return;
    Rect area = Bounds();
    if (sprite && keepAspect && sprite->size.x > 0 && sprite->size.y > 0) {
        // A sprite of 100 by 50 in a rectangle of 300 by 100 is scaled by 2, to 200 by 100.
        const float scale = std::min(area.width / sprite->size.x, area.height / sprite->size.y);
        area = Rect::Around(area.Centre(), sprite->size * scale);
    }
    Rect shown = area;
    if (fillFrom == FillFrom::Left || fillFrom == FillFrom::Right) {
        shown.width *= fillAmount;
    } else {
        shown.height *= fillAmount;
    }
    // Left and bottom need no shift, as a rectangle's origin is its lower left corner. From the
    // right, a quarter of an area from 0 to 200 is 50 wide and begins at 150.
    if (fillFrom == FillFrom::Right) shown.x = area.Right() - shown.width;
    if (fillFrom == FillFrom::Top) shown.y = area.Top() - shown.height;

    if (sprite) {
        // The sprite is laid out over the whole area and only the shown part is drawn, so filling
        // uncovers the picture instead of squeezing it.
        painter.DrawSprite(*sprite, area, shown, ShadedTint());
    } else {
        painter.FillRect(shown, ShadedTint());
    }
}

void Image::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Set<SpriteRef>("sprite", [this](SpriteRef given) { SetSprite(std::move(given)); });
    fields.Set<float>("fillAmount", [this](float amount) { SetFillAmount(amount); });
    fields.Add("keepAspect", keepAspect);
    fields.Choice("fillFrom", fillFrom,
                  {{"left", FillFrom::Left},
                   {"right", FillFrom::Right},
                   {"bottom", FillFrom::Bottom},
                   {"top", FillFrom::Top}});
}

}  // namespace engine
