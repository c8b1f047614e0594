/*
 * Sums up a level as its size and move count only.
 */
#include "board/level/convert/level_data.h"

#include <fmt/format.h>

namespace board {

std::string LevelData::ToString() const {
    return fmt::format("(LevelData: {}, {}, moves: {})", width, height, allowedMove);
}

}  // namespace board
