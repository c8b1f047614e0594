/*
 * Names a level by its position, so the names must keep the enumeration's order; a value outside
 * it makes at() throw.
 */
#include "foundation/diagnostics/log_level.h"

#include <array>

namespace foundation {

std::string_view ToString(LogLevel level) {
    static constexpr std::array<std::string_view, 9> names{
        "Verbose", "Log", "Debug", "Warning", "Error", "Info", "Assert", "Critical", "Silent"};
    return names.at(static_cast<size_t>(level));
}

}  // namespace foundation
