#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/graphics/memory_canvas.h"
#include "engine/graphics/pixel_region.h"
#include "engine/graphics/scaled_copies.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/text_layout.h"

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// In a picture that is kept, everything counts as standing still.
enum class Care { Film, Still };

// Draws on a display. Everything is given in the coordinates of what is being drawn: the scene sets its
// place, opacity and clipping before.
class Painter {
public:
    // `picture` is what the renderer draws on, if that lies in memory.
    explicit Painter(std::shared_ptr<SDL_Renderer> renderer, SDL_Surface* picture = nullptr);

    // From the coordinates of what is drawn to pixels.
    void SetTransform(const Affine& newToPixels) { toPixels = newToPixels; }
    const Affine& Transform() const { return toPixels; }
    void SetOpacity(float newOpacity) { opacity = newOpacity; }
    void SetBlend(Blend newBlend) { blend = newBlend; }
    void SetClip(const PixelRect& area);
    void EndClip();
    // By the frames' numbers it tells what stands still, which is drawn with more care.
    void SetFrame(long number, float screenPixelsPerUnit);
    void SetCare(Care newCare) { care = newCare; }
    bool IsStill() const { return care == Care::Still; }

    void Clear(Color color);
    // The sprite fills the rectangle; a sliced one keeps its borders. Only what of it lies in `shown` is
    // drawn.
    void DrawSprite(const Sprite& sprite, const Rect& area, Color tint = {});
    void DrawSprite(const Sprite& sprite, const Rect& area, const Rect& shown, Color tint);
    void FillRect(const Rect& area, Color color);
    // The tint colours the characters, the shade their outline and shadow too.
    void DrawText(const TextLayout& text, Color tint, Color shade = {});

    struct Corner {
        Vec2 position;
        Color color;
        Vec2 texture{};  // in fractions of the sprite, if there is one
    };
    // Three indices make a triangle.
    void DrawTriangles(std::span<const Corner> corners, std::span<const int> indices,
                       const Sprite* sprite = nullptr);

private:
    struct Picture {
        const Texture& texture;
        Sampling sampling = Sampling::Nearest;
    };
    // What shows the sprite best when the whole of it is that large.
    Picture PictureFor(const Sprite& sprite, Vec2 size);
    bool MayFit(ScaledCopies& copies, const ScaledCopies::Shape& shape);
    // The part given in fractions, (0, 0) the lower left corner, fills the rectangle.
    void DrawPart(const Picture& picture, const Rect& part, const Rect& area, Color tint);
    // `part` in pixels of the texture.
    void DrawTexture(const Texture& texture, const Rect& part, const Rect& area, Color tint,
                     Sampling sampling = Sampling::Nearest);
    void DrawQuad(const Texture& texture, const Rect& part, const std::array<Vec2, 4>& corners, Color tint);
    struct TextCoat;
    void DrawCoat(const TextLayout& text, const TextCoat& coat);
    SDL_Texture* Prepare(const Texture& texture, Color multiplied);
    // False when the renderer has to do it.
    bool DrawInMemory(const Texture& texture, const Rect& part, const Rect& area, Color tint,
                      Sampling sampling);

    std::shared_ptr<SDL_Renderer> renderer;
    std::optional<MemoryCanvas> canvas;
    Affine toPixels;
    float opacity = 1;
    Blend blend = Blend::Normal;
    long frame = 0;
    bool hasFitted = false;  // a copy, in this frame
    float pixelsPerUnit = 1;
    Care care = Care::Film;
};

}  // namespace engine
