/*
 * Finds three dotted numbers in a text, keeps them as ints, and compares and hashes by them alone.
 * The constructor stores the text first, as the views from FindNumbers point into it.
 */
#include "foundation/settings/semantic_version.h"

#include "engine/core/parse_number.h"

#include <array>
#include <stdexcept>
#include <tuple>

namespace foundation {
namespace {

constexpr const char* decimalDigits = "0123456789";

std::string_view TakeDigits(std::string_view& text) {
    const std::string_view digits = text.substr(0, text.find_first_not_of(decimalDigits));
    text.remove_prefix(digits.size());
    return digits;
}

// The first three that are joined by dots, wherever they stand, or three empty texts. By hand, for a server
// sends them, and a regular expression needs stack for each letter.
std::array<std::string_view, 3> FindNumbers(std::string_view text) {
    // Each pass takes at least one digit off the text, so the loop ends. In "build 12.3 v2.0.1"
    // the tries from 12 and 3 fail, and the one from 2 gives 2, 0 and 1.
    for (size_t begin; (begin = text.find_first_of(decimalDigits)) != text.npos;) {
        text.remove_prefix(begin);
        std::array<std::string_view, 3> numbers{TakeDigits(text)};
        std::string_view rest = text;
        // The test for an empty number stops at a double dot: without it "1..2" would give "1", ""
        // and "2" and pass the check below.
        for (size_t i = 1; i < numbers.size() && !numbers[i - 1].empty() && rest.starts_with('.'); ++i) {
            rest.remove_prefix(1);
            numbers[i] = TakeDigits(rest);
        }
        if (!numbers.back().empty()) return numbers;
    }
    return {};
}

}  // namespace

SemanticVersion::SemanticVersion(std::string text) : versionString(std::move(text)) {
    if (versionString.empty()) throw std::invalid_argument("Version string cannot be null!!");
    const std::array<std::string_view, 3> numbers = FindNumbers(versionString);
    // FindNumbers fills all three or none, so looking at the first is enough.
    if (numbers.front().empty())
        throw std::invalid_argument("Version string is not semVer format! " + versionString);
    for (size_t i = 0; int* const number : {&major, &minor, &patch}) {
        const std::optional<int> read = engine::ParseNumber(numbers[i++]);
        if (!read) throw std::out_of_range("A number of the version " + versionString + " is too large");
        *number = *read;
    }
}

int32_t SemanticVersion::GetHashCode() const {
    // Unsigned, so that overflow wraps. For 1.0.0 the steps are 397, 157609 and 62570773.
    uint32_t hash = 0;
    for (const int number : {major, minor, patch})
        hash = (hash ^ static_cast<uint32_t>(number)) * 397;
    return static_cast<int32_t>(hash);
}

std::strong_ordering SemanticVersion::operator<=>(const SemanticVersion& other) const {
    return std::tie(major, minor, patch) <=> std::tie(other.major, other.minor, other.patch);
}

}  // namespace foundation
