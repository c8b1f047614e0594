#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"
#include "engine/graphics/pixel_region.h"

struct SDL_Surface;

namespace engine {

class Texture;

// How a turned picture's pixels are found: the nearest texel, or a mix of the four around, which takes
// longer. What stands alone also fades out over its edges, which would be steps otherwise; parts that touch
// would show a gap.
enum class Sampling { Nearest, Smooth, SmoothAlone };

// Draws textures on a picture in memory. SDL can do that, too, but takes several times as long for what is
// translucent, stretched or turned, and effects are all of that.
class MemoryCanvas {
public:
    explicit MemoryCanvas(SDL_Surface& picture);

    void SetClip(const PixelRect& area) { clip = area.Intersection(whole); }
    void EndClip() { clip = whole; }

    // `place` leads from the texture's pixels to the picture's. Does not multiply.
    void Draw(const Texture& texture, const PixelRect& part, const Affine& place, Color tint, Blend blend,
              Sampling sampling = Sampling::Nearest);
    // Nor does this.
    void Fill(const PixelRect& area, Color color, Blend blend);

private:
    SDL_Surface& picture;
    PixelRect whole, clip;
};

}  // namespace engine
