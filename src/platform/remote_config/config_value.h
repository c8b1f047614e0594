#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform::remote_config {

// StaticValue: nothing is stored under the key.
enum class ValueSource { DefaultValue, RemoteValue, StaticValue };
constexpr std::string_view EnumNames(ValueSource) {
    return "DefaultValue, RemoteValue, StaticValue";
}

// A text, and where it came from.
class ConfigValue {
public:
    ConfigValue(std::string text, ValueSource source) : text(std::move(text)), source(source) {}

    ValueSource Source() const { return source; }
    const std::string& StringValue() const { return text; }
    // A text of another form is reported, each time, and reads as zero or false.
    int64_t LongValue() const;
    // With a point on every device, since one text goes to all countries; commas may group the digits.
    double DoubleValue() const;
    bool BoolValue() const;

    std::string ToString() const;

private:
    template <typename T>
    T Reading(std::optional<T>& cached, std::optional<T> (*parse)(std::string_view), const char* type) const;

    std::string text;
    ValueSource source;
    mutable std::optional<int64_t> longValue;
    mutable std::optional<double> doubleValue;
    mutable std::optional<bool> boolValue;
};

}  // namespace platform::remote_config
