/*
 * Formats a rectangle parameter as text and derives colour numbers from colour flags.
 */
#include "board/level/model/entity_parameters.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {

std::string DurabilityAndRectParameter::ToString() const {
    return fmt::format("(DurabilityAndRectParameter, {}, {}, {}, {}, {})", x, y, width, height, durability);
}

void ColorListAndRectParameter::FillColorIndices() {
    // Numbers already present win, even an empty list, so flags set later change nothing.
    if (colorIndices) return;
    colorIndices.emplace();
    constexpr size_t colorSlots = 6;
    // Flags true, false, true give 0 and 2; flags after the sixth are ignored.
    for (size_t color = 0; color < std::min(colors.size(), colorSlots); ++color) {
        if (colors[color]) colorIndices->push_back(static_cast<int>(color));
    }
}

}  // namespace board
