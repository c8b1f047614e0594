/*
 * Mixes a sprite's pixels and an optional second texture on the CPU and draws the result as one
 * sprite. The setters find a field by its name and drop the mixed picture when the value differs.
 * Draw then reads what pixels are still needed, mixes if no picture is left, and paints it over
 * Bounds. Pixels stay once they are read, so a changed value costs a new mix but no new read.
 */
#include "engine/scene/drawing/material_drawer.h"

#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

namespace engine {

MaterialDrawer::Layer MaterialDrawer::*MaterialDrawer::LayerNamed(std::string_view name) {
    if (name == "_MainTex") return &MaterialDrawer::main;
    if (name == "_MainTex2") return &MaterialDrawer::shine;
    throw std::invalid_argument("A material has no texture \"" + std::string(name) + '"');
}

float MaterialDrawer::*MaterialDrawer::FloatNamed(std::string_view name) {
    if (name == "_TintAlpha") return &MaterialDrawer::tintAlpha;
    if (name == "_RefStrength") return &MaterialDrawer::refStrength;
    if (name == "_UVRotation") return &MaterialDrawer::uvRotation;
    throw std::invalid_argument("A material has no value \"" + std::string(name) + '"');
}

template <typename T>
void MaterialDrawer::Change(T& field, T value) {
    // Setting the same value again, as an animation may do each frame, keeps the picture and costs
    // no mixing.
    if (field != value) mixed.reset();
    field = value;
}

void MaterialDrawer::SetTextureOffset(std::string_view textureName, Vec2 offset) {
    Change((this->*LayerNamed(textureName)).offset, offset);
}

void MaterialDrawer::SetTextureScale(std::string_view textureName, Vec2 scale) {
    Change((this->*LayerNamed(textureName)).scale, scale);
}

void MaterialDrawer::SetFloat(std::string_view name, float value) {
    Change(this->*FloatNamed(name), value);
}

// The first pixels stay: later calls return at once, whatever size they want. A layer without a
// texture stays empty and is tried again at the next Draw.
void MaterialDrawer::Layer::Read(Vec2 wantedPixels) {
    if (!pixels.empty() || !sprite || !sprite->texture) return;
    const Texture& texture = sprite->TextureFor(wantedPixels);
    pixels = texture.Pixels();
    width = texture.Width();
    height = texture.Height();
}

// Needs a layer that was read, as an empty one has no valid range to clamp to. Rows are stored
// from the top, so y is turned over: in a height of 4, y = 0.125 gives 3.5 and so row 3, the
// lowest. At y = 0 the result is 4, which the clamp brings back to 3.
const std::uint8_t* MaterialDrawer::Layer::At(Vec2 place) const {
    const int x = std::clamp(static_cast<int>(place.x * static_cast<float>(width)), 0, width - 1);
    const int y = std::clamp(static_cast<int>((1 - place.y) * static_cast<float>(height)), 0, height - 1);
    return &pixels[static_cast<size_t>(y * width + x) * 4];
}

SpriteRef MaterialDrawer::Mix() const {
    const bool shines = !shine.pixels.empty();
    const Vec2 middle{0.5f, 0.5f};
    const Affine turn{std::cos(uvRotation), -std::sin(uvRotation), std::sin(uvRotation),
                      std::cos(uvRotation)};
    // Colour times alpha reaches 255 * 255, and the division brings it back to the range of a
    // byte: at strength 1 / 255 a light of 200 with alpha 255 adds 200. A negative strength
    // becomes 0, so light is never subtracted.
    const float strength = std::max(0.f, tintAlpha * (1 + refStrength)) / 255;
    const Vec2 size{static_cast<float>(main.width), static_cast<float>(main.height)};

    std::vector<std::uint8_t> pixels(main.pixels.size());
    std::uint8_t* pixel = pixels.data();
    // Pixels are written from the top row down, the order in which At expects them.
    for (int row = main.height - 1; row >= 0; --row) {
        for (int column = 0; column < main.width; ++column, pixel += 4) {
            const Vec2 place = (Vec2{static_cast<float>(column), static_cast<float>(row)} + middle) / size;
            const Vec2 turned = turn * (place - middle) + middle;
            const Vec2 inMain = (shines ? place : turned) * main.scale + main.offset;
            // Taking off the floor makes the sprite repeat: 1.25 becomes 0.25, and -0.25 becomes
            // 0.75.
            std::copy_n(main.At(inMain - Vec2{std::floor(inMain.x), std::floor(inMain.y)}), 4, pixel);

            const Vec2 inShine = turned * shine.scale + shine.offset;
            if (!shines || pixel[3] == 0 || !Rect{0, 0, 1, 1}.Contains(inShine)) continue;
            const std::uint8_t* const light = shine.At(inShine);
            for (int i = 0; i < 3; ++i)
                pixel[i] =
                    static_cast<std::uint8_t>(std::min(255.f, pixel[i] + light[i] * light[3] * strength));
        }
    }
    // The last argument is the pixels in one unit: 200 pixels on a sprite 2 units wide give 100.
    return MakeSprite(main.sprite->name, std::make_shared<Texture>(main.width, main.height, pixels),
                      size.x / main.sprite->size.x);
}

void MaterialDrawer::Draw(Painter& painter) {
    const Vec2 wantedPixels = Bounds().Size() * GetScene().Screen().PixelsPerUnit();
    main.Read(wantedPixels);
    shine.Read(wantedPixels);
    // Mix takes name and size from the main sprite, so it must not run before that sprite was
    // read.
    if (main.pixels.empty()) return;
    if (!mixed) mixed = Mix();
    painter.DrawSprite(*mixed, Bounds(), ShadedTint());
}

Rect MaterialDrawer::Bounds() const {
    if (const LayoutRect* rect = Object().Rect()) return rect->Area();
    return Rect::Around({0, 0}, main.sprite ? main.sprite->size : Vec2());
}

void MaterialDrawer::Describe(Fields& fields) {
    Drawable::Describe(fields);
    fields.Add("sprite", main.sprite).Add("tiling", main.scale).Add("shine", shine.sprite);
}

}  // namespace engine
