#pragma once

#include <iosfwd>
#include <string>
#include <string_view>
#include <utility>

#include <fmt/format.h>

namespace engine {

class JsonValue;

// A password or a token. Wherever it is formatted or printed it shows as a mask, so that no log gets it by a
// slip. As a member of a JSON record it is its text.
class Secret {
public:
    static constexpr std::string_view mask = "********";

    Secret() = default;
    explicit Secret(std::string text) : text(std::move(text)) {}

    bool IsEmpty() const { return text.empty(); }
    // For the wire and for sealing, and nothing else.
    const std::string& Reveal() const { return text; }

    JsonValue ToJson() const;
    static Secret FromJson(const JsonValue& json);

    bool operator==(const Secret&) const = default;

private:
    std::string text;
};

std::ostream& operator<<(std::ostream& stream, const Secret& secret);

}  // namespace engine

template <>
struct fmt::formatter<engine::Secret> : formatter<std::string_view> {
    auto format(const engine::Secret&, format_context& context) const {
        return formatter<std::string_view>::format(engine::Secret::mask, context);
    }
};
