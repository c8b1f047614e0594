/*
 * Fills the numbered places of a text with values. Format scans the pattern once and gives the
 * inside of each place to Fill, which picks the argument and lets ToTextInForm write it by its
 * type. Numbers pass through a parsed NumberForm, dates through the patterns of date_text. An
 * empty optional carries a failure back up to Format, which keeps the place as written and logs a
 * single warning for the whole text.
 */
#include "foundation/extensions/format.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <limits>
#include <optional>

#include <fmt/format.h>

namespace foundation {
namespace {

// digits is the least number before the point; optionalDecimals are written only as far as they
// aren't trailing zeros.
struct NumberForm {
    int digits = 1;
    int decimals = 0;
    int optionalDecimals = 0;
    bool isGrouped = false;
};

// The whole text must be a number from 0 to 99, so an empty text, "1x" and "100" are all refused.
// Serves for places as well as for digit counts.
std::optional<int> ParseCount(std::string_view text) {
    int count = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    const bool isCount =
        error == std::errc() && end == text.data() + text.size() && count >= 0 && count < 100;
    return isCount ? std::optional(count) : std::nullopt;
}

// D, F and N with a number of digits, or a picture such as #,##0.0#.
std::optional<NumberForm> ParseNumberForm(std::string_view form) {
    const int kind = std::toupper(static_cast<unsigned char>(form.front()));
    if (kind == 'D' || kind == 'F' || kind == 'N') {
        const std::optional<int> count =
            form.size() == 1 ? (kind == 'D' ? 1 : 2) : ParseCount(form.substr(1));
        if (!count) return std::nullopt;
        if (kind == 'D') return NumberForm{.digits = *count};
        return NumberForm{.decimals = *count, .isGrouped = kind == 'N'};
    }
    if (form.find_first_not_of("0#,.") != form.npos) return std::nullopt;
    // rest begins with the point. "#,##0.0#" gives one digit, one decimal, one optional decimal
    // and grouping; a # before the point adds nothing.
    const std::string_view whole = form.substr(0, form.find('.'));
    const std::string_view rest = form.substr(whole.size());
    return NumberForm{.digits = static_cast<int>(std::ranges::count(whole, '0')),
                      .decimals = static_cast<int>(std::ranges::count(rest, '0')),
                      .optionalDecimals = static_cast<int>(std::ranges::count(rest, '#')),
                      .isGrouped = whole.find(',') != whole.npos};
}

std::string WithDecimals(int64_t value, int decimals) {
    return fmt::format("{}.{:0<{}}", value, "", decimals);
}

template <std::floating_point T>
std::string WithDecimals(T value, int decimals) {
    // Halves go away from zero, also those that a binary number misses by a hair.
    if (value != std::trunc(value))
        value = std::nextafter(value, std::copysign(std::numeric_limits<T>::max(), value));
    // The # keeps the point even without decimals, as in "3.", because ToText looks for it to find
    // where the whole part ends.
    return fmt::format("{:#.{}f}", value, decimals);
}

template <typename T>
std::string ToText(T value, const NumberForm& form) {
    std::string text = WithDecimals(value, form.decimals + form.optionalDecimals);
    // The minus stays only if a digit other than 0 is left after rounding: -0.001 with two
    // decimals becomes "0.00".
    const bool isNegative = text.front() == '-' && text.find_first_of("123456789") != text.npos;
    if (text.front() == '-') text.erase(0, 1);

    size_t point = text.find('.');
    const size_t lastNeeded = text.find_last_not_of('0');
    // Drops trailing zeros, but not the required decimals: 1234.5 in "#,##0.0#" starts as
    // "1234.50" and is cut to "1234.5".
    text.resize(std::max(lastNeeded + 1, point + 1 + static_cast<size_t>(form.decimals)));
    if (text.back() == '.') text.pop_back();

    // A picture without a 0 before the point drops a lone zero there: 0.5 in "#.#" gives ".5", and
    // 0 in "#" gives an empty text.
    if (text.starts_with('0') && form.digits == 0) {
        text.erase(0, 1);
    } else if (const auto digits = static_cast<size_t>(form.digits); digits > point) {
        text.insert(0, digits - point, '0');
        point = digits;
    }
    // Goes leftwards from the point, so places still to come don't shift: "1234567" becomes
    // "1234,567", then "1,234,567". Stopping at 3 avoids a leading comma.
    for (size_t i = point; form.isGrouped && i > 3; i -= 3)
        text.insert(i - 3, ",");
    return isNegative ? "-" + text : text;
}

// Nothing when the value has no such form.
struct ToTextInForm {
    std::string_view form;

    std::optional<std::string> operator()(std::string_view value) const { return std::string(value); }
    std::optional<std::string> operator()(engine::DateTime value) const {
        if (form.empty()) return ToGeneralText(value);
        // T and Z are no field letters and stand for themselves. This line converts nothing, so
        // the Z holds only for a value already in UTC.
        return foundation::ToText(value, form == "O" ? "yyyy-MM-ddTHH:mm:ss.fffffffZ" : form);
    }
    std::optional<std::string> operator()(auto number) const {
        // ParseNumberForm reads the first character, so an empty form must be caught here.
        if (form.empty() || !std::isfinite(static_cast<double>(number))) return fmt::to_string(number);
        const std::optional<NumberForm> numberForm = ParseNumberForm(form);
        return numberForm ? std::optional(ToText(number, *numberForm)) : std::nullopt;
    }
};

// For a place without its braces: "0" or "0:D2".
std::optional<std::string> Fill(std::string_view place, std::span<const FormatArgument> arguments) {
    const std::string_view number = place.substr(0, place.find(':'));
    const std::optional<int> index = ParseCount(number);
    if (!index || static_cast<size_t>(*index) >= arguments.size()) return std::nullopt;
    // Only the first colon separates, so "0:HH:mm" keeps "HH:mm" as its form.
    const std::string_view form = place.substr(std::min(number.size() + 1, place.size()));
    return std::visit(ToTextInForm{form}, arguments[static_cast<size_t>(*index)].Get());
}

}  // namespace

std::string Format(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    bool isComplete = true;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        const bool isBrace = c == '{' || c == '}';
        if (isBrace && pattern.substr(i + 1).starts_with(c)) {
            text += c;
            ++i;
            continue;
        }
        const size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
        const auto filled =
            end == pattern.npos ? std::nullopt : Fill(pattern.substr(i + 1, end - i - 1), arguments);
        if (filled) {
            text += *filled;
            i = end;
        } else {
            // After a failed place only its brace is copied and the scan goes on right behind it,
            // so in "{x{0}" the inner place is still filled.
            text += c;
            isComplete = isComplete && !isBrace;
        }
    }
    if (!isComplete) {
        Debugger::Warning(fmt::format("\"{}\" can't be filled in with {} values", pattern, arguments.size()));
    }
    return text;
}

}  // namespace foundation
