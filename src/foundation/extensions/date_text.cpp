/*
 * Writes dates and lengths of time by a pattern and reads dates back from text. ReadPattern serves
 * both directions: it hands runs of a field letter to one callback and plain characters to the
 * other, so the writers append to a string while the parser eats its text from the front. Each
 * caller names the letters it knows, and any other letter counts as plain text. The shorter forms
 * supply fixed patterns and decide what a failed reading becomes.
 */
#include "foundation/extensions/date_text.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include <fmt/chrono.h>

namespace foundation {
namespace {

using engine::DateTime;
using engine::TimeSpan;

// Hands out the fields of a pattern, a letter with its width each, and the characters between them.
template <typename OnField, typename OnCharacter>
void ReadPattern(std::string_view pattern, std::string_view letters, OnField onField,
                 OnCharacter onCharacter) {
    for (size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        if (letters.find(c) != letters.npos) {
            // A field is a run of one letter, so "yyyyMMdd" splits into widths 4, 2 and 2 without
            // separators. For the last field the search gives npos, which min turns into the
            // pattern's size.
            const size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
            onField(c, static_cast<int>(end - i));
            i = end;
        } else if (c == '\'') {
            for (++i; i < pattern.size() && pattern[i] != '\''; ++i)
                onCharacter(pattern[i]);
            ++i;
        } else if (c == '%') {
            ++i;
        } else {
            if (c == '\\' && i + 1 < pattern.size()) ++i;
            onCharacter(pattern[i++]);
        }
    }
}

std::string Digits(int64_t number, int width) {
    return fmt::format("{:0{}}", number, width);
}

// The first digits of what is over a full second.
std::string Fraction(TimeSpan time, int width) {
    // Padding to seven digits comes before the cut, so that leading zeros survive: a remainder of
    // 500000 becomes "0500000", and width 3 gives "050". The rest is dropped, not rounded.
    return Digits((time % std::chrono::seconds(1)).count(), 7).substr(0, static_cast<size_t>(width));
}

std::string HoursAheadOfUtc(DateTime local) {
    return fmt::format(
        "{:+03}",
        std::chrono::round<std::chrono::hours>(engine::Moment::FromLocal(local).LocalOffset()).count());
}

std::string ToText(const std::tm& fields, DateTime time, char letter, int width) {
    switch (letter) {
        case 'y':
            return Digits(width > 2 ? fields.tm_year + 1900 : fields.tm_year % 100, width);
        case 'M':
            return width > 2 ? fmt::format("{:%b}", fields) : Digits(fields.tm_mon + 1, width);
        case 'd':
            return width > 2 ? fmt::format("{:%a}", fields) : Digits(fields.tm_mday, width);
        case 'H':
            return Digits(fields.tm_hour, width);
        case 'h':
            // Makes both midnight and noon 12: hour 0 gives 11 % 12 + 1 = 12, and hour 13 gives 24
            // % 12 + 1 = 1.
            return Digits((fields.tm_hour + 11) % 12 + 1, width);
        case 'm':
            return Digits(fields.tm_min, width);
        case 's':
            return Digits(fields.tm_sec, width);
        case 'f':
            return Fraction(time.TimeOfDay(), width);
        case 't':
            return fields.tm_hour < 12 ? "AM" : "PM";
        default:
            return HoursAheadOfUtc(time);
    }
}

}  // namespace

std::string ToText(DateTime time, std::string_view pattern) {
    const std::tm fields = time.Fields();
    std::string text;
    ReadPattern(
        pattern, "yMdHhmsftz", [&](char letter, int width) { text += ToText(fields, time, letter, width); },
        [&](char character) { text += character; });
    return text;
}

std::string ToText(TimeSpan span, std::string_view pattern) {
    const TimeSpan length = std::chrono::abs(span);
    // Whole days are taken out first, so the hours stay below 24: with "d.hh:mm", minus 26.5 hours
    // gives "1.02:30".
    const std::chrono::hh_mm_ss time(length % std::chrono::days(1));
    std::string text;
    const auto write = [&](char letter, int width) {
        switch (letter) {
            case 'd':
                text += Digits(length / std::chrono::days(1), width);
                break;
            case 'h':
                text += Digits(time.hours().count(), width);
                break;
            case 'm':
                text += Digits(time.minutes().count(), width);
                break;
            case 's':
                text += Digits(time.seconds().count(), width);
                break;
            default:
                text += Fraction(length, width);
        }
    };
    ReadPattern(pattern, "dhmsf", write, [&](char character) { text += character; });
    return text;
}

std::optional<DateTime> ParseDateTime(std::string_view text, std::string_view pattern) {
    std::tm fields{};
    // tm counts days from 1 but months from 0, so a pattern without a day means the first of the
    // month.
    fields.tm_mday = 1;
    bool fits = true;
    const auto readNumber = [&](char letter, int width) {
        // A single letter may take two digits, so "M" reads both "5" and "12". A wider field stops
        // at its width, which lets "yyyyMMdd" be read.
        const size_t count = std::min(
            {text.find_first_not_of("0123456789"), text.size(), static_cast<size_t>(std::max(width, 2))});
        int number = 0;
        std::from_chars(text.data(), text.data() + count, number);
        text.remove_prefix(count);
        // Without a digit, count is 0 and below the width, which is a miss. The walk goes on after
        // a miss, but fits never becomes true again.
        fits = fits && count >= static_cast<size_t>(width);
        switch (letter) {
            case 'y':
                fields.tm_year = number - 1900;
                break;
            case 'M':
                fields.tm_mon = number - 1;
                break;
            case 'd':
                fields.tm_mday = number;
                break;
            case 'H':
                fields.tm_hour = number;
                break;
            case 'm':
                fields.tm_min = number;
                break;
            default:
                fields.tm_sec = number;
        }
    };
    const auto readCharacter = [&](char character) {
        fits = fits && text.starts_with(character);
        text.remove_prefix(std::min<size_t>(1, text.size()));
    };
    ReadPattern(pattern, "yMdHms", readNumber, readCharacter);
    if (!fits || !text.empty()) return std::nullopt;
    return DateTime::FromFields(fields);
}

std::optional<engine::Moment> ParseUtc(std::string_view text, std::string_view pattern) {
    const auto reading = ParseDateTime(text, pattern);
    return reading ? std::optional(engine::Moment::FromUtc(*reading)) : std::nullopt;
}

std::string ToExactString(DateTime time) {
    return ToText(time, exactDateForm);
}

DateTime ToExactDateTime(std::string_view text) {
    if (const auto time = ParseDateTime(text, exactDateForm)) return *time;
    throw std::invalid_argument(fmt::format("\"{}\" is no date of the form {}", text, exactDateForm));
}

DateTime ToExactDateTimeOrDefault(std::string_view text) {
    return ParseDateTime(text, exactDateForm).value_or(DateTime());
}

std::string ToPrettyString(TimeSpan span) {
    using namespace std::chrono_literals;
    // Exactly 24 hours still gives "24:00:00", and 47 hours give "1 days", as the division drops
    // the remainder.
    if (span > 24h) return fmt::format("{} days", span / 24h);
    // Digits would count the sign towards the width and turn -5 into "-5", so the sign goes in
    // front of the padded number. A negative span comes here however long it is: -90 minutes give
    // "-01:-30:00".
    const auto part = [](int64_t number) { return (number < 0 ? "-" : "") + Digits(std::abs(number), 2); };
    return fmt::format("{}:{}:{}", part(span / 1h), part(span % 1h / 1min), part(span % 1min / 1s));
}

std::string ToGeneralText(DateTime time) {
    return ToText(time, "MM/dd/yyyy HH:mm:ss");
}

std::optional<DateTime> ParseDateTime(std::string_view text) {
    // The first form that fits the whole text wins. Single letters also accept a leading zero, so
    // "05/17/2024 14:03:09" fits "M/d/yyyy H:m:s".
    for (const std::string date : {"M/d/yyyy", "yyyy-M-d", "yyyy/M/d"}) {
        for (const std::string time : {" H:m:s", "TH:m:s", " H:m", ""}) {
            if (const auto parsed = ParseDateTime(text, date + time)) return parsed;
        }
    }
    return std::nullopt;
}

}  // namespace foundation
