#pragma once

#include "engine/graphics/sprite.h"
#include "engine/graphics/units.h"

namespace engine {

// The screen: its pixels, and the design units that it shows. At least the design size is visible, and more
// of it above and below, or at the sides, on a screen of another shape. Pixel positions count from the upper
// left.
class ScreenArea {
public:
    ScreenArea() = default;
    // `unsafe` are the pixels at the edges that a notch, a rounded corner or a system bar covers.
    ScreenArea(int width, int height, Borders unsafe = {}) : width(width), height(height), unsafe(unsafe) {}

    int PixelWidth() const { return width; }
    int PixelHeight() const { return height; }
    // Width by height.
    float AspectRatio() const { return static_cast<float>(width) / static_cast<float>(height); }

    float PixelsPerUnit() const;
    // What is visible, in world coordinates.
    Rect World() const;
    // The part of it that nothing covers.
    Rect Safe() const;

    Vec2 ToWorld(Vec2 pixel) const;
    Vec2 ToPixels(Vec2 world) const;

private:
    int width = static_cast<int>(designSize.x);
    int height = static_cast<int>(designSize.y);
    Borders unsafe;
};

}  // namespace engine
