/*
 * Words the messages for failed JSON conversions: the error, then the type that couldn't be
 * written or the text that couldn't be read.
 */
#include "foundation/settings/reporting_json.h"

#include "engine/core/stack_trace.h"

#include <fmt/format.h>

namespace foundation {

std::string DescribeUnwrittenJson(const std::exception& error, const std::type_info& type) {
    return fmt::format("Json Serialize Error!!: {}, {}", error.what(), engine::NameOf(type));
}

std::string DescribeUnreadJson(const std::exception& error, std::string_view text) {
    // At most 1000 characters of the text are shown, so a large one can't flood the log.
    return fmt::format("Json Deserialize Error!!: {}, {:.1000}", error.what(), text);
}

}  // namespace foundation
