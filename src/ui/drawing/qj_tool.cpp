/*
 * Works on textures as byte arrays, four bytes a pixel with alpha last and rows from the top, and
 * packs colours into 32 bits. Each texture operation builds its whole pixel array first and hands
 * it over in its last step. The argument checks throw before that, inside Guard, so a refused call
 * leaves the target as it was.
 */
#include "ui/drawing/qj_tool.h"

#include "engine/graphics/texture.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <fmt/format.h>

namespace ui {

using namespace engine;
using foundation::CodeFamily;
using foundation::Guard;

namespace {

using PixelBytes = std::vector<std::uint8_t>;

// The throw ends the operation even where the assertion lets the program go on, so callers needn't
// test the reference.
Texture& Existing(Texture* texture) {
    foundation::Debugger::Assert(texture, "");
    if (!texture) throw std::invalid_argument("there is no texture");
    return *texture;
}

void PaintCell(PixelBytes& target, int targetWidth, const PixelRect& cell, const Texture& source) {
    const PixelBytes pixels = source.Pixels();
    const long width = source.Width(), height = source.Height();
    if (pixels.empty()) throw std::invalid_argument("a texture has no pixels");
    // The nearest pixel is reckoned from the bottom, while rows lie from the top.
    for (long up = 0; up < cell.height; ++up) {
        // With 4 source rows and a cell 2 high, up = 0 takes row 3 and up = 1 takes row 1.
        const long sourceRow = height - 1 - up * height / cell.height, row = cell.Bottom() - 1 - up;
        for (long x = 0; x < cell.width; ++x)
            std::copy_n(&pixels[(sourceRow * width + x * width / cell.width) * 4], 4,
                        &target[(row * targetWidth + cell.x + x) * 4]);
    }
}

void MergeInto(Texture& target, std::span<const Texture* const> textures, int xCount, int yCount) {
    if (xCount <= 0 || yCount <= 0 || std::ssize(textures) > static_cast<long>(xCount) * yCount)
        throw std::invalid_argument(
            fmt::format("{} textures don't fit {} x {} cells", textures.size(), xCount, yCount));
    const int width = target.Width(), height = target.Height();
    // Rounded down: 100 pixels in 3 columns make cells of 33, and the last column of pixels keeps
    // its zeros.
    const int cellWidth = width / xCount, cellHeight = height / yCount;
    PixelBytes pixels(static_cast<size_t>(width) * height * 4);
    for (int i = 0; i < std::ssize(textures); ++i) {
        if (!textures[i]) throw std::invalid_argument(fmt::format("there is no texture {}", i));
        // Counted from the bottom, so that spare rows end up at the top: a height of 100 with 3
        // rows gives the tops 1, 34 and 67.
        const int top = height - (yCount - i / xCount) * cellHeight;
        PaintCell(pixels, width, {i % xCount * cellWidth, top, cellWidth, cellHeight}, *textures[i]);
    }
    target.Write({0, 0, width, height}, pixels);
}

}  // namespace

std::shared_ptr<Texture> QJTool::CreateDummyTexture(int width, int height, Color color) {
    return Guard<CodeFamily::Utility>("QJTool.CreateDummyTexture", [&] {
        if (width <= 0 || height <= 0)
            throw std::invalid_argument(fmt::format("no texture is {} x {}", width, height));
        const float channels[]{color.r, color.g, color.b, color.a};
        PixelBytes pixels(static_cast<size_t>(width) * height * 4);
        // 0.5 becomes 127.5 and is rounded to 128. Clamping keeps channels outside 0 to 1 from
        // wrapping round in the byte.
        for (size_t i = 0; i < pixels.size(); ++i)
            pixels[i] = static_cast<std::uint8_t>(std::lround(std::clamp(channels[i % 4], 0.0f, 1.0f) * 255));
        return std::make_shared<Texture>(width, height, pixels);
    });
}

Vec2 QJTool::GetScreenPixelSize() {
    const ScreenArea& screen = Scene::Current().Screen();
    return {static_cast<float>(screen.PixelWidth()), static_cast<float>(screen.PixelHeight())};
}

void QJTool::MergeTextures(Texture* target, std::span<const Texture* const> textures, int xCount,
                           int yCount) {
    Guard<CodeFamily::Utility>("QJTool.MergeTextures",
                               [&] { MergeInto(Existing(target), textures, xCount, yCount); });
}

void QJTool::ConvertToNonTransparent(Texture* texture) {
    Guard<CodeFamily::Utility>("QJTool.ConvertToNonTransparent", [&] {
        PixelBytes pixels = Existing(texture).Pixels();
        for (size_t alpha = 3; alpha < pixels.size(); alpha += 4)
            pixels[alpha] = 255;
        texture->Write({0, 0, texture->Width(), texture->Height()}, pixels);
    });
}

Color32 QJTool::UIntToColor(std::uint32_t value) {
    // The cast keeps the low 8 bits: 0x80FF4020 gives a = 0x80, r = 0xFF, g = 0x40, b = 0x20.
    const auto byte = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
    return {byte(16), byte(8), byte(0), byte(24)};
}

std::uint32_t QJTool::ColorToUInt(Color32 color) {
    // Alpha is widened first: as an int, a value from 128 up would be shifted into the sign bit.
    return std::uint32_t{color.a} << 24 | color.r << 16 | color.g << 8 | color.b;
}

}  // namespace ui
