/*
 * Warns on the console of a missing name, the first time it is reported only.
 */
#include "engine/graphics/missing_names.h"

#include "engine/core/console.h"

#include <fmt/format.h>

namespace engine {

void MissingNames::Report(std::string_view name) {
    if (reported.emplace(name).second)
        Console::Write(ConsoleEntry::Warning, fmt::format("There is no {} \"{}\"", kind, name));
}

}  // namespace engine
