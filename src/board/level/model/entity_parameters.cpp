#include "board/level/model/entity_parameters.h"

#include <fmt/format.h>

namespace board {

std::string DurabilityAndRectParameter::ToString() const {
    return fmt::format("(DurabilityAndRectParameter, {}, {}, {}, {}, {})", x, y, width, height, durability);
}

void ColorListAndRectParameter::FillColorIndices() {
    if (colorIndices) return;
    colorIndices.emplace();
    for (size_t color = 0; color < colors.size(); ++color) {
        if (colors[color]) colorIndices->push_back(static_cast<int>(color));
    }
}

}  // namespace board
