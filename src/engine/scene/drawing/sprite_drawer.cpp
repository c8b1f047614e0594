/*
 * Draws a sprite, mirrored if wanted, in a rectangle laid around its pivot.
 */
#include "engine/scene/drawing/sprite_drawer.h"

#include "engine/graphics/painter.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

namespace engine {

void SpriteDrawer::SetSprite(std::string_view name) {
    sprite = GetScene().Assets().sprites.Find(name);
}

Vec2 SpriteDrawer::Size() const {
    if (hasSize) return size;
    return sprite ? sprite->size : Vec2();
}

void SpriteDrawer::SetSize(Vec2 newSize) {
    size = newSize;
    hasSize = true;
}

// The pivot lies at the object's origin: a size of 4 by 2 with the pivot (0.5, 0) reaches from -2
// to 2 across and from 0 to 2 upwards.
Rect SpriteDrawer::Bounds() const {
    const Vec2 drawn = Size();
    const Vec2 pivot = sprite ? sprite->pivot : Vec2{0.5f, 0.5f};
    return {-pivot.x * drawn.x, -pivot.y * drawn.y, drawn.x, drawn.y};
}

void SpriteDrawer::Draw(Painter& painter) {
    if (!sprite) return;
    if (flipX) painter.SetTransform(painter.Transform() * Affine{-1, 0, 0, 1, 0, 0});
    painter.DrawSprite(*sprite, Bounds(), tint);
}

void SpriteDrawer::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("sprite", sprite).Add("flipX", flipX);
    // SetSize also sets hasSize, without which Size would ignore the value.
    fields.Set<Vec2>("size", [this](Vec2 wanted) { SetSize(wanted); });
}

}  // namespace engine
