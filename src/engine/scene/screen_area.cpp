#include "engine/scene/screen_area.h"

#include <algorithm>

namespace engine {

float ScreenArea::PixelsPerUnit() const {
    return std::min(static_cast<float>(width) / designSize.x, static_cast<float>(height) / designSize.y);
}

Rect ScreenArea::World() const {
    return Rect::Around({0, 0},
                        Vec2{static_cast<float>(width), static_cast<float>(height)} / PixelsPerUnit());
}

Rect ScreenArea::Safe() const {
    const Rect all = World();
    const float scale = 1 / PixelsPerUnit();
    return {all.x + unsafe.left * scale, all.y + unsafe.bottom * scale, all.width - unsafe.Width() * scale,
            all.height - unsafe.Height() * scale};
}

Vec2 ScreenArea::ToWorld(Vec2 pixel) const {
    return Vec2{pixel.x - static_cast<float>(width) / 2, static_cast<float>(height) / 2 - pixel.y} /
           PixelsPerUnit();
}

Vec2 ScreenArea::ToPixels(Vec2 world) const {
    const float scale = PixelsPerUnit();
    return {static_cast<float>(width) / 2 + world.x * scale,
            static_cast<float>(height) / 2 - world.y * scale};
}

}  // namespace engine
