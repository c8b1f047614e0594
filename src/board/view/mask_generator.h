#pragma once

#include <memory>
#include <vector>

namespace engine {
class Texture;
}

namespace board {

// Makes pictures that are opaque over a board's visible cells. Cells count row by row from the lower left.
namespace MaskGenerator {

enum class Corners { Sharp, Rounded };

// `border` pixels wider than the cells at each side. Rounded corners are cut where the board turns outward.
std::shared_ptr<engine::Texture> CreateMaskTexture(int border, int tileWidth, int tileHeight, int boardWidth,
                                                   int boardHeight, const std::vector<bool>& visibles,
                                                   Corners corners);

// False outside the board.
bool GetVisible(const std::vector<bool>& visibles, int x, int y, int width, int height);

}  // namespace MaskGenerator

}  // namespace board
