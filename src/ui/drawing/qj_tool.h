#pragma once

#include "engine/graphics/color.h"
#include "engine/graphics/geometry.h"

#include <cstdint>
#include <memory>
#include <span>

namespace engine {
class Texture;
}

namespace ui {

struct Color32 {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    friend bool operator==(Color32, Color32) = default;
};

// Textures and colours. What fails is logged and changes nothing.
class QJTool {
public:
    // In one colour; none without pixels.
    static std::shared_ptr<engine::Texture> CreateDummyTexture(int width, int height, engine::Color color);
    static engine::Vec2 GetScreenPixelSize();

    // Paints the textures over the target as a grid, in reading order, each scaled to its cell. What no
    // texture covers becomes transparent: also the top and right rim, where the size doesn't divide evenly.
    static void MergeTextures(engine::Texture* target, std::span<const engine::Texture* const> textures,
                              int xCount, int yCount);
    static void ConvertToNonTransparent(engine::Texture* texture);

    // 0xAARRGGBB
    static Color32 UIntToColor(std::uint32_t value);
    static std::uint32_t ColorToUInt(Color32 color);
};

}  // namespace ui
