#include "engine/net/socket_io/handler.h"

#include "engine/core/encoding/crypto.h"

namespace engine::socket_io::conversion {

Bytes ToBytes(const JsonValue& value) {
    if (!value.IsText()) return FromJson<Bytes>(value);
    const std::optional<std::string> bytes = FromBase64(value.AsText());
    if (!bytes) throw JsonError("expected Base64");
    return {bytes->begin(), bytes->end()};
}

std::string ToText(const JsonValue& value) {
    return value.IsText() ? value.AsText() : value.ToText();
}

}  // namespace engine::socket_io::conversion
