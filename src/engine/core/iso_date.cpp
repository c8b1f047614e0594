/*
 * Turns moments into ISO 8601 text and back. Reading goes from left to right over a shrinking
 * view: date, optional time, fraction and offset. A mismatch does not stop it but clears a flag,
 * which is looked at once at the end together with any text left over. Writing takes the clock
 * fields in UTC or local time and adds the fraction and the zone.
 */
#include "engine/core/iso_date.h"

#include <algorithm>

#include <fmt/format.h>

namespace engine {
namespace {

// Remembers whether everything that was asked for stood there.
class IsoReader {
public:
    explicit IsoReader(std::string_view text) : rest(text) {}

    std::optional<Moment> Read(DateKind kind) {
        std::tm fields{};
        // std::tm counts years from 1900 and months from 0, so 2025-03 is stored as 125 and 2.
        fields.tm_year = Number(4) - 1900;
        fields.tm_mon = NumberAfter('-') - 1;
        fields.tm_mday = NumberAfter('-');
        TimeSpan fraction{};
        if (Take('T') || Take(' ')) {
            fields.tm_hour = Number(2);
            fields.tm_min = NumberAfter(':');
            if (Take(':')) fields.tm_sec = Number(2);
            if (Take('.')) fraction = Fraction();
        }
        const std::optional<TimeSpan> offset = Offset();
        const std::optional<DateTime> reading = DateTime::FromFields(fields);
        if (!fits || !rest.empty() || !reading) return std::nullopt;
        const DateTime exact = *reading + fraction;
        // Only a text without a zone follows the kind; an offset in the text outweighs it.
        if (!offset && kind == DateKind::Local) return Moment::FromLocal(exact);
        // An offset says how far the clock is ahead of UTC, so it is taken away: 12:00+09:00 is
        // 03:00 UTC. The result is held at DateTime() as the lowest value.
        return Moment::FromUtc(std::max(exact - offset.value_or(TimeSpan()), DateTime()));
    }

private:
    bool AtDigit() const { return !rest.empty() && rest[0] >= '0' && rest[0] <= '9'; }

    bool Take(char wanted) {
        if (!rest.starts_with(wanted)) return false;
        rest.remove_prefix(1);
        return true;
    }

    // Wants exactly that many digits. With fewer it clears fits and returns what it has, so
    // callers need no check of their own.
    int Number(int digits) {
        int number = 0;
        for (; digits > 0 && AtDigit(); --digits, rest.remove_prefix(1))
            number = number * 10 + (rest[0] - '0');
        if (digits > 0) fits = false;
        return number;
    }

    int NumberAfter(char separator) {
        if (!Take(separator)) fits = false;
        return Number(2);
    }

    TimeSpan Fraction() {
        // Each digit counts a tenth of the one before: ".25" gives 2 * 0.1 s + 5 * 0.01 s. Once
        // the unit has been divided down to zero, further digits are read but add nothing. The
        // loop runs at least once, so a point without a digit does not fit.
        TimeSpan fraction{}, unit = std::chrono::seconds(1);
        do {
            unit /= 10;
            fraction += unit * Number(1);
        } while (AtDigit());
        return fraction;
    }

    // No offset at all gives nullopt, which differs from the zero of "Z". "+09:00", "+0900" and
    // "+09" all give 540 minutes.
    std::optional<TimeSpan> Offset() {
        if (Take('Z')) return TimeSpan();
        const int sign = Take('+') ? 1 : Take('-') ? -1 : 0;
        if (sign == 0) return std::nullopt;
        const int hours = Number(2);
        const int minutes = Take(':') || AtDigit() ? Number(2) : 0;
        if (hours > 23 || minutes > 59) fits = false;
        return std::chrono::minutes(sign * (hours * 60 + minutes));
    }

    std::string_view rest;
    bool fits = true;
};

std::string IsoFraction(DateTime time, SecondFraction form) {
    std::string text = fmt::format(".{:07}", (time.TimeOfDay() % std::chrono::seconds(1)).count());
    // A quarter second goes from ".2500000" to ".25". For a full second nothing but zeros and the
    // point is found, npos + 1 wraps to 0, and the whole text is erased.
    if (form == SecondFraction::Shortest) text.erase(text.find_last_not_of(".0") + 1);
    return text;
}

std::string IsoZone(Moment time, DateKind kind) {
    if (kind == DateKind::Utc) return "Z";
    const auto minutes = std::chrono::round<std::chrono::minutes>(time.LocalOffset()).count();
    // The sign is written apart from the hours, as -30 minutes would otherwise lose it: -30 / 60
    // is 0, yet the text must be "-00:30".
    return fmt::format("{}{:02}:{:02}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60,
                       std::abs(minutes) % 60);
}

}  // namespace

std::string ToIso8601(Moment time, DateKind kind, SecondFraction fraction) {
    const DateTime reading = kind == DateKind::Utc ? time.ToUtc() : time.ToLocal();
    const std::tm fields = reading.Fields();
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}{}{}", fields.tm_year + 1900, fields.tm_mon + 1,
                       fields.tm_mday, fields.tm_hour, fields.tm_min, fields.tm_sec,
                       IsoFraction(reading, fraction), IsoZone(time, kind));
}

std::optional<Moment> ParseIso8601(std::string_view text, DateKind kind) {
    return IsoReader(text).Read(kind);
}

}  // namespace engine
