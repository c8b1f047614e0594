/*
 * JSON gets the real text, so a record can be read back; a stream gets only the mask.
 */
#include "engine/core/secret.h"

#include "engine/core/json/json_value.h"

#include <ostream>

namespace engine {

JsonValue Secret::ToJson() const {
    return text;
}

Secret Secret::FromJson(const JsonValue& json) {
    return Secret(json.AsText());
}

std::ostream& operator<<(std::ostream& stream, const Secret&) {
    return stream << Secret::mask;
}

}  // namespace engine
