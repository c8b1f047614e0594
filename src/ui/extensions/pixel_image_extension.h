#pragma once

#include <memory>

namespace engine {
class Texture;
}

namespace ui {

class PixelImageExtension {
public:
    // Replaces the image by the smallest block of it that holds all that is visible. That of an empty image
    // has no pixels.
    static void Trim(std::shared_ptr<engine::Texture>& image);
};

}  // namespace ui
