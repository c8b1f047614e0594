/*
 * Formats a colour goal as text from its colour value, AutoCalculated() and Goal().
 */
#include "board/level/model/setting_parameters.h"

#include <fmt/format.h>

namespace board {

std::string ColorAndGoalParameter::ToString() const {
    return fmt::format("(ColorAndGoalParameter: {}, {}, {})", color.Value(), AutoCalculated(), Goal());
}

}  // namespace board
