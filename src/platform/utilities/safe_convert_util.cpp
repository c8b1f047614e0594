/*
 * Converts between dates and text, with two ways for a failed reading to end. StringToDateTime
 * throws inside its guard, which logs the failure and supplies the result, while
 * TryStringToDateTime logs by itself and passes the empty result on.
 */
#include "platform/utilities/safe_convert_util.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/core/module_guard.h"

#include <stdexcept>

#include <fmt/format.h>

namespace platform {

std::string SafeConvertUtil::DateTimeToString(engine::DateTime dateTime, std::string_view format) {
    return ModuleGuard("SafeConvertUtil.DateTimeToString",
                       [&] { return foundation::ToText(dateTime, format); });
}

engine::DateTime SafeConvertUtil::StringToDateTime(std::string_view text, std::string_view format) {
    return ModuleGuard("SafeConvertUtil.StringToDateTime", [&] {
        const auto parsed = foundation::ParseDateTime(text, format);
        // The parser reports a mismatch as an empty result, so it becomes an exception here for
        // the guard to catch.
        if (!parsed)
            throw std::invalid_argument(fmt::format("\"{}\" is no date of the form {}", text, format));
        return *parsed;
    });
}

std::optional<engine::DateTime> SafeConvertUtil::TryStringToDateTime(std::string_view text,
                                                                     std::string_view format) {
    const auto parsed = foundation::ParseDateTime(text, format);
    if (!parsed)
        foundation::QorviLogger::LogWarning(
            fmt::format("SafeConvertUtil.TryStringToDateTime parse Error : {}", text));
    // Still empty after a mismatch, which lets the caller choose the fallback.
    return parsed;
}

}  // namespace platform
