/*
 * Counts the rows that a list loses while it is read, and writes one warning for them all when the
 * counter goes out of scope.
 */
#include "platform/rest/others_rows.h"

#include "foundation/diagnostics/qorvi_logger.h"

#include <fmt/format.h>

namespace platform {

void RowsLeftOut::Add(const std::string& row, const engine::JsonError& error) {
    if (count++ == 0) first = fmt::format("{}: {}", row, error.what());
}

RowsLeftOut::~RowsLeftOut() {
    if (count == 0) return;
    foundation::QorviLogger::LogWarning(
        fmt::format("{} of \"{}\" can't be read and are left out, the first being {}", count, list, first));
}

}  // namespace platform
