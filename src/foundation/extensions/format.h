#pragma once

#include "engine/core/date_time.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace foundation {

// A value to put into a text. Refers to the caller's strings, so it is for use within the call.
class FormatArgument {
public:
    template <std::integral T>
    FormatArgument(T value) : value(static_cast<int64_t>(value)) {}
    FormatArgument(bool value) : value(value ? "True" : "False") {}
    FormatArgument(char value) = delete;
    FormatArgument(float value) : value(value) {}
    FormatArgument(double value) : value(value) {}
    FormatArgument(engine::DateTime value) : value(value) {}
    template <std::convertible_to<std::string_view> T>
    FormatArgument(const T& value) : value(std::string_view(value)) {}

    using Value = std::variant<int64_t, float, double, engine::DateTime, std::string_view>;
    const Value& Get() const { return value; }

private:
    Value value;
};

// Fills in the places {0}, {1} ... of a text, which may come from the game's data. A place may name a form:
//     {0:D2} {0:00}     at least two digits        {0:0.00} {0:F2}   two decimals
//     {0:n0} {0:#,##0}  thousands apart            {0:0.##}          up to two decimals
//     {0:yyyy-MM-dd}    a date, see date_text.h    {0:O}             a date in UTC for other programs
// {{ and }} write braces. A place that can't be filled in stays as it is, with a warning in the log: one bad
// translation must not stop the game.
std::string Format(std::string_view pattern, std::span<const FormatArgument> arguments);

template <typename... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    const std::array<FormatArgument, sizeof...(Args)> arguments{FormatArgument(args)...};
    return Format(pattern, std::span<const FormatArgument>(arguments));
}

}  // namespace foundation
