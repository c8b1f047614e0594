#pragma once

#include "engine/graphics/pixel_memory.h"

#include <string_view>

namespace engine {

// What the build makes of a sprite (assets/sprites/rasterizer.py): pixels as they are drawn, which unpack
// some ten times as fast as a PNG.
struct PackedPicture {
    static constexpr std::string_view extension = ".pixels";

    // Throws std::runtime_error when the bytes are damaged.
    static PackedPicture Unpack(std::string_view bytes);

    int width = 0, height = 0;
    PixelMemory pixels;  // as Texture::MultipliedPixels gives them
};

}  // namespace engine
