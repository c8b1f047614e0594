/*
 * Fills a rectangle around a shape by drawing the shape's inverse over the hole and plain strips
 * around it. The inverse is made once, in SetShape; the hole's place is worked out anew in each
 * Draw, so moving or resizing it needs no new texture.
 */
#include "engine/ui/inverted_mask.h"

#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"

namespace engine {
namespace {

std::shared_ptr<const Texture> Inverted(const std::shared_ptr<const Texture>& texture) {
    const auto pixels = texture ? texture->Pixels() : std::vector<std::uint8_t>();
    if (pixels.empty()) return nullptr;
    // Pixels have four bytes with alpha last. Only alpha is kept, turned round: 200 becomes 55.
    std::vector<std::uint8_t> alpha(pixels.size() / 4);
    for (size_t i = 0; i < alpha.size(); ++i)
        alpha[i] = 255 - pixels[i * 4 + 3];
    return Texture::FromAlpha(texture->Width(), texture->Height(), alpha);
}

}  // namespace

void InvertedMask::SetShape(const SpriteRef& shape) {
    inverse.reset();
    if (!shape) return;
    Sprite inverted = *shape;
    inverted.texture = Inverted(shape->texture);
    inverted.fineTexture = Inverted(shape->fineTexture);
    // Without readable pixels in the main texture there is no inverse, and Draw fills the whole
    // rectangle. A missing fine texture doesn't prevent one.
    if (inverted.texture) inverse = std::make_shared<Sprite>(std::move(inverted));
}

Rect InvertedMask::Bounds() const {
    const LayoutRect* rect = Object().Rect();
    return rect ? rect->Area() : Rect();
}

Rect InvertedMask::HoleArea() const {
    const LayoutRect* rect = hole ? hole : Object().Parent()->Rect();
    if (!rect) return {};
    // Goes from the hole's coordinates through the world's into the own ones. The result is an
    // upright box, even around a turned hole.
    return (Object().ToWorld().Inverse() * rect->Object().ToWorld()).Bounds(rect->Area());
}

void InvertedMask::Draw(Painter& painter) {
    const Rect area = Bounds(), shape = HoleArea(), open = shape.Intersection(area);
    const Color color = ShadedTint();
    if (!inverse || open.width <= 0 || open.height <= 0) {
        painter.FillRect(area, color);
        return;
    }
    painter.DrawSprite(*inverse, shape, open, color);
    // Below, above, left and right of the opening. With an area from 0 to 100 both ways and an
    // opening from 40 to 60 across and 30 to 70 up, these are two strips of 100 by 30 and two of
    // 40 by 40. They must not overlap, or a translucent tint would show darker there.
    painter.FillRect({area.x, area.y, area.width, open.y - area.y}, color);
    painter.FillRect({area.x, open.Top(), area.width, area.Top() - open.Top()}, color);
    painter.FillRect({area.x, open.y, open.x - area.x, open.height}, color);
    painter.FillRect({open.Right(), open.y, area.Right() - open.Right(), open.height}, color);
}

void InvertedMask::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("hole", hole);
    fields.Set<SpriteRef>("shape", [this](const SpriteRef& shape) { SetShape(shape); });
}

}  // namespace engine
