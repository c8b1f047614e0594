#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/text_layout.h"

#include <array>
#include <memory>
#include <vector>

struct SDL_Renderer;

namespace engine {

enum class Blend { Normal, Add, Multiply };

// Draws on a window or on a picture. Everything is given in the coordinates of what is being drawn: the scene
// sets its place, opacity and clipping before.
class Painter {
public:
    explicit Painter(SDL_Renderer* renderer) : renderer(renderer) {}

    // From the coordinates of what is drawn to pixels.
    void SetTransform(const Affine& toPixels) { transform = toPixels; }
    const Affine& Transform() const { return transform; }
    void SetOpacity(float newOpacity) { opacity = newOpacity; }
    void SetBlend(Blend newBlend) { blend = newBlend; }

    void Clear(Color color);
    // The sprite fills the rectangle; a sliced one keeps its borders.
    void DrawSprite(const Sprite& sprite, const Rect& area, Color tint = {});
    // The part of the sprite given in fractions (its lower left corner is (0, 0)) fills the rectangle.
    void DrawPart(const Sprite& sprite, const Rect& part, const Rect& area, Color tint = {});
    void FillRect(const Rect& area, Color color);
    void DrawText(const std::vector<TextCharacter>& characters, const TextStyle& style, Color tint = {});
    // Triangles in one colour each corner: fans, rings, curves.
    struct Corner {
        Vec2 position;
        Color color;
    };
    void DrawTriangles(const std::vector<Corner>& corners, const std::vector<int>& indices);

private:
    SDL_Renderer* renderer;
    Affine transform;
    float opacity = 1;
    Blend blend = Blend::Normal;
};

}  // namespace engine
