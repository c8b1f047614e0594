#pragma once

#include "engine/graphics/geometry.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

// Widths at the four sides of something.
struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;

    float Width() const { return left + right; }
    float Height() const { return top + bottom; }
    friend constexpr bool operator==(const Borders&, const Borders&) = default;
};

// A picture with its size in design units.
struct Sprite {
    std::string name;
    std::shared_ptr<const Texture> texture;
    Vec2 size;
    // What keeps its size when the sprite is stretched (panels, buttons); none for a plain picture.
    Borders slice;
    // The point of the sprite that lies on the object's position: (0, 0) its lower left corner.
    Vec2 pivot{0.5f, 0.5f};
    // The same picture with more pixels, for large screens. Where there is one, `texture` has a pixel a unit.
    std::shared_ptr<const Texture> fineTexture = {};
    // And with still more, for the few that are also shown much enlarged.
    std::shared_ptr<const Texture> finestTexture = {};

    bool IsSliced() const { return slice != Borders(); }
    // The one that has enough for being shown with that many pixels.
    const Texture& TextureFor(Vec2 pixels) const;
    // Reads its file now and not when it is first drawn. False when there is nothing left to read.
    bool Preload(float pixelsPerUnit) const;
};

using SpriteRef = std::shared_ptr<const Sprite>;

// A sprite made while the game runs, such as a mask. `pixelsPerUnit` says how many of its pixels fill a unit.
SpriteRef MakeSprite(std::string name, std::shared_ptr<const Texture> texture, float pixelsPerUnit = 1);

}  // namespace engine
