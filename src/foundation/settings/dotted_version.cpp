/*
 * Turns version text into a list of numbers and back; one bad piece rejects the whole text.
 */
#include "foundation/settings/dotted_version.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"

#include <fmt/ranges.h>

namespace foundation {

std::optional<DottedVersion> DottedVersion::TryParse(std::string_view text) {
    const std::vector<std::string_view> pieces = engine::Split(text, '.');
    // "5" gives one piece and "1.2.3.4.5" gives five, so both are refused.
    if (pieces.size() < 2 || pieces.size() > 4) return std::nullopt;
    DottedVersion version;
    for (const std::string_view piece : pieces) {
        // Trimmed first, so "1 . 2" is read too and prints as 1.2.
        const std::optional<int> number = engine::ParseNumber(engine::Trim(piece));
        if (!number || *number < 0) return std::nullopt;
        version.numbers.push_back(*number);
    }
    return version;
}

std::string DottedVersion::ToString() const {
    return fmt::format("{}", fmt::join(numbers, "."));
}

}  // namespace foundation
