#include "platform/remote_config/config_value.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/core/parse_number.h"
#include "platform/remote_config/internal_log.h"

#include <fmt/format.h>

namespace platform::remote_config {
namespace {

template <typename Number>
std::optional<Number> ParseSigned(std::string_view text) {
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return engine::ParseNumber<Number>(text);
}

std::optional<double> ParseGrouped(std::string_view text) {
    std::string digits(text);
    std::erase(digits, ',');
    return ParseSigned<double>(digits);
}

std::optional<bool> ParseTruth(std::string_view text) {
    if (engine::EqualsIgnoringCase(text, "true")) return true;
    if (engine::EqualsIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

}  // namespace

template <typename T>
T ConfigValue::Reading(std::optional<T>& cached, std::optional<T> (*parse)(std::string_view),
                       const char* type) const {
    if (!cached) cached = parse(engine::Trim(text));
    if (!cached)
        InternalLog::Assert(false, fmt::format("{} Failed to parse {} as {}", ToString(), text, type));
    return cached.value_or(T());
}

int64_t ConfigValue::LongValue() const {
    return Reading(longValue, ParseSigned<int64_t>, "long");
}

double ConfigValue::DoubleValue() const {
    return Reading(doubleValue, ParseGrouped, "double");
}

bool ConfigValue::BoolValue() const {
    return Reading(boolValue, ParseTruth, "bool");
}

std::string ConfigValue::ToString() const {
    return fmt::format("ConfigValue[{}-{}]", text, engine::EnumName(source));
}

}  // namespace platform::remote_config
