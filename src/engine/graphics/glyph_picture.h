#pragma once

#include <cstdint>
#include <vector>

struct SDL_Surface;

namespace engine {

// A character as the font drew it, on its way to a texture.
struct GlyphPicture {
    // Where it lay in the font's picture.
    int left = 0, top = 0;
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // as Texture takes them

    // Only the rows and columns that show something. The surface has 32 bits a pixel, 0xaarrggbb.
    static GlyphPicture From(const SDL_Surface& drawn);

    bool IsEmpty() const { return pixels.empty(); }
    // The eye of an "o" that an outline nearly closes is left as a speck of background. Closes such holes of
    // up to `largest` pixels.
    void CloseSmallHoles(size_t largest);
    // Makes every stroke wider, towards the right.
    void Thicken(float byPixels);
    // Averages the pixels, for pictures that come in one large size only.
    void Resize(int newWidth, int newHeight);
};

}  // namespace engine
