#pragma once

#include <optional>
#include <string_view>

namespace tools {

// Calls the entry point of DatasyncTestHelper that has that name, and gives its result if it has one. Throws
// a runtime_error for a name that there is not, and when the entry point fails.
std::optional<bool> CallEntryPoint(std::string_view name);

}  // namespace tools
