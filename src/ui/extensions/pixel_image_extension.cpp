/*
 * Crops an image by copying its visible block row by row into a new texture, which then replaces
 * the caller's pointer; the old texture itself is not changed.
 */
#include "ui/extensions/pixel_image_extension.h"

#include "engine/graphics/texture.h"

namespace ui {

using namespace engine;

void PixelImageExtension::Trim(std::shared_ptr<Texture>& image) {
    if (!image) return;
    const std::vector<std::uint8_t> pixels = image->Pixels();
    const long width = image->Width();
    const PixelRect visible =
        VisiblePartOf(pixels.data(), image->Width(), image->Height(), image->Width() * 4);
    std::vector<std::uint8_t> block;
    for (long y = visible.y; y < visible.Bottom(); ++y) {
        // In an image 10 wide, x = 2 and y = 3 start at pixel 32, byte 128.
        const auto row = pixels.begin() + (y * width + visible.x) * 4;
        block.insert(block.end(), row, row + visible.width * 4L);
    }
    image = std::make_shared<Texture>(visible.width, visible.height, block);
}

}  // namespace ui
