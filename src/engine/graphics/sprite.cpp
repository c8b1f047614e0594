/*
 * Chooses which of a sprite's textures serves a given number of pixels, reads that one ahead of
 * drawing, and wraps a texture made at run time into a sprite.
 */
#include "engine/graphics/sprite.h"

#include "engine/graphics/texture.h"

namespace engine {

const Texture& Sprite::TextureFor(Vec2 pixels) const {
    // Half a pixel of slack: 100 units keep `texture` at 100.5 pixels and want a finer one at 101.
    const auto needsMoreThan = [&](float density) {
        return pixels.x > size.x * density + 0.5f || pixels.y > size.y * density + 0.5f;
    };
    if (finestTexture && needsMoreThan(2)) return *finestTexture;
    return fineTexture && needsMoreThan(1) ? *fineTexture : *texture;
}

bool Sprite::Preload(float pixelsPerUnit) const {
    if (!texture || texture->WasDrawn()) return false;
    const Texture& needed = TextureFor(size * pixelsPerUnit);
    if (needed.IsLoaded()) return false;
    needed.Load();
    return true;
}

SpriteRef MakeSprite(std::string name, std::shared_ptr<const Texture> texture, float pixelsPerUnit) {
    // Read before the pointer is moved from below.
    const Vec2 size{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    return std::make_shared<Sprite>(
        Sprite{std::move(name), std::move(texture), size / pixelsPerUnit, {}, {0.5f, 0.5f}});
}

}  // namespace engine
