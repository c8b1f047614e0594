/*
 * Paints a mask for the board: alpha 255 over the visible cells and a border around them, 0
 * elsewhere. CreateMaskTexture first fills a rectangle for each visible cell, then optionally
 * clears pixels at free corners, and makes a texture of the result. GetVisible answers both
 * passes, so they agree on what lies outside the board.
 */
#include "board/view/mask_generator.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <cstdint>

namespace board::MaskGenerator {

namespace {

constexpr std::uint8_t masked = 255;

// One byte a pixel. Rows count from the lowest up, as those of the board do.
struct Picture {
    int width, height;
    // Starts as all zeros. Width and height have to stay declared before it, since its size is
    // computed from them.
    std::vector<std::uint8_t> alpha = std::vector<std::uint8_t>(static_cast<size_t>(width) * height);

    // The lowest row is the last in memory: with a height of 10, y = 0 lies in row 9.
    std::uint8_t& At(int x, int y) { return alpha[static_cast<size_t>(height - 1 - y) * width + x]; }
    void Fill(int x, int y, int fillWidth, int fillHeight) {
        for (int row = y; row < y + fillHeight; ++row)
            std::fill_n(&At(x, row), fillWidth, masked);
    }
};

// Takes the tip off the corner of a cell: of its outermost tenth what lies outside an arc.
void RoundCorner(Picture& picture, int cellX, int cellY, int tileWidth, int tileHeight, int right, int up) {
    const int wide = tileWidth / 10;
    const int tall = tileHeight / 10;
    // The mean of a tenth of both sides. A tile of 100 by 100 gives 10: at m = h = 7 the sum 98
    // stays, at 8 the sum 128 is cleared.
    const float radius = static_cast<float>(tileWidth + tileHeight) * 0.05f;
    for (int m = 1; m <= wide; ++m) {
        for (int h = 1; h <= tall; ++h) {
            if (static_cast<float>(m * m + h * h) <= radius * radius) continue;
            const int x = right > 0 ? tileWidth - wide + m - 1 : wide - m;
            const int y = up > 0 ? tileHeight - tall + h - 1 : tall - h;
            picture.At(cellX + x, cellY + y) = 0;
        }
    }
}

}  // namespace

bool GetVisible(const std::vector<bool>& visibles, int x, int y, int width, int height) {
    // The range checks come first and guard the index. Places off the board count as not visible.
    return x >= 0 && x < width && y >= 0 && y < height && visibles[static_cast<size_t>(x + y * width)];
}

std::shared_ptr<engine::Texture> CreateMaskTexture(int border, int tileWidth, int tileHeight, int boardWidth,
                                                   int boardHeight, const std::vector<bool>& visibles,
                                                   Corners corners) {
    Picture picture{tileWidth * boardWidth + 2 * border, tileHeight * boardHeight + 2 * border};
    const auto visible = [&](int x, int y) { return GetVisible(visibles, x, y, boardWidth, boardHeight); };
    const auto forEachVisible = [&](const auto& action) {
        for (int y = 0; y < boardHeight; ++y) {
            for (int x = 0; x < boardWidth; ++x) {
                if (visible(x, y)) action(x, y);
            }
        }
    };
    forEachVisible([&](int x, int y) {
        // The picture is shifted by the border, so this reaches one border beyond the cell on each
        // side and may overlap its neighbours.
        picture.Fill(x * tileWidth, y * tileHeight, tileWidth + 2 * border, tileHeight + 2 * border);
    });
    if (corners == Corners::Rounded) {
        // Needs a pass of its own: a neighbour filled later could paint over pixels that were
        // already cleared.
        forEachVisible([&](int x, int y) {
            for (const int right : {-1, 1}) {
                for (const int up : {-1, 1}) {
                    // A corner is rounded only if the cells on both of its sides are not visible.
                    // The diagonal one isn't asked.
                    if (visible(x + right, y) || visible(x, y + up)) continue;
                    RoundCorner(picture, x * tileWidth, y * tileHeight, tileWidth, tileHeight, right, up);
                }
            }
        });
    }
    return engine::Texture::FromAlpha(picture.width, picture.height, picture.alpha);
}

}  // namespace board::MaskGenerator
