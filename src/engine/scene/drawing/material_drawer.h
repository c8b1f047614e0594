#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/drawing/drawable.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Shows a sprite through a material of its own, whose values are set by name. It fills its object's
// LayoutRect, where it has one. The picture is mixed anew after each change, so keep it small.
//
//   "_MainTex"      the sprite, which repeats when it is moved or scaled
//   "_MainTex2"     a shine: it is there once, and adds its light where the sprite is opaque
//   "_TintAlpha"    how much of that light, from 0 to 1
//   "_RefStrength"  as much of it again
//   "_UVRotation"   turns the shine about the middle, or without one the sprite; in radians
//
// Any other name throws std::invalid_argument.
class MaterialDrawer final : public Drawable {
public:
    // In fractions of the picture. A growing offset moves the texture to the left and down.
    Vec2 TextureOffset(std::string_view textureName) const { return (this->*LayerNamed(textureName)).offset; }
    void SetTextureOffset(std::string_view textureName, Vec2 offset);
    // How often it fits into the picture.
    Vec2 TextureScale(std::string_view textureName) const { return (this->*LayerNamed(textureName)).scale; }
    void SetTextureScale(std::string_view textureName, Vec2 scale);
    float Float(std::string_view name) const { return this->*FloatNamed(name); }
    void SetFloat(std::string_view name, float value);

    void Draw(Painter& painter) override;
    Rect Bounds() const override;
    void Describe(Fields& fields) override;

private:
    struct Layer {
        SpriteRef sprite;
        Vec2 offset, scale{1, 1};
        std::vector<std::uint8_t> pixels;  // read when it is first drawn
        int width = 0, height = 0;

        void Read(Vec2 wantedPixels);
        // Red, green, blue and alpha, at a place from (0, 0) up to (1, 1).
        const std::uint8_t* At(Vec2 place) const;
    };

    static Layer MaterialDrawer::*LayerNamed(std::string_view name);
    static float MaterialDrawer::*FloatNamed(std::string_view name);
    template <typename T>
    void Change(T& field, T value);
    SpriteRef Mix() const;

    Layer main, shine;
    float tintAlpha = 1, refStrength = 0, uvRotation = 0;
    SpriteRef mixed;  // none after a change
};

}  // namespace engine
