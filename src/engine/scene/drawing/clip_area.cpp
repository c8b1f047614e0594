/*
 * Turns the opaque pixels of a mask's sprite into rectangles in the object's coordinates. The work
 * is done at the first request and kept until SetShape puts in another sprite.
 */
#include "engine/scene/drawing/clip_area.h"

#include "engine/graphics/pixel_region.h"
#include "engine/graphics/texture.h"
#include "engine/scene/fields.h"

namespace engine {

void SpriteMask::SetShape(SpriteRef sprite) {
    shape = std::move(sprite);
    opaqueParts.reset();
}

const std::vector<Rect>& SpriteMask::OpaqueParts() const {
    if (opaqueParts) return *opaqueParts;
    // Set before the early return, so that a mask without a shape or texture also keeps its empty
    // result.
    opaqueParts.emplace();
    if (!shape || !shape->texture) return *opaqueParts;

    const Texture& texture = *shape->texture;
    const std::vector<std::uint8_t> pixels = texture.Pixels();
    std::vector<std::uint8_t> alpha(pixels.size() / 4);
    for (size_t i = 0; i < alpha.size(); ++i)
        alpha[i] = pixels[i * 4 + 3];
    const Vec2 pixel{shape->size.x / static_cast<float>(texture.Width()),
                     shape->size.y / static_cast<float>(texture.Height())};
    // Pixel rows count downwards from the top while the object's y goes up. With size 2 by 2, a
    // centred pivot and 4 by 4 pixels, a pixel is 0.5 wide and this corner is (-1, 1). A part at
    // (1, 0), 2 wide and 1 high, becomes x -0.5, y 0.5, width 1, height 0.5.
    const Vec2 upperLeft{-shape->pivot.x * shape->size.x, (1 - shape->pivot.y) * shape->size.y};
    const PixelRegion opaque = PixelRegion::FromAlpha(texture.Width(), texture.Height(), alpha);
    for (const PixelRect& part : opaque.Rects()) {
        const Vec2 size = Vec2{static_cast<float>(part.width), static_cast<float>(part.height)} * pixel;
        opaqueParts->push_back({upperLeft.x + static_cast<float>(part.x) * pixel.x,
                                upperLeft.y - static_cast<float>(part.y) * pixel.y - size.y, size.x, size.y});
    }
    return *opaqueParts;
}

void SpriteMask::Describe(Fields& fields) {
    fields.Set<SpriteRef>("shape", [this](SpriteRef sprite) { SetShape(std::move(sprite)); });
    fields.Add("backLayer", backLayer).Add("frontLayer", frontLayer);
}

}  // namespace engine
