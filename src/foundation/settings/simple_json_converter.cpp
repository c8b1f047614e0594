#include "foundation/settings/simple_json_converter.h"

#include <nlohmann/json.hpp>

namespace foundation {

using Json = nlohmann::json;

// Texts come from players and servers: a broken letter is replaced, not a reason to lose the whole.
std::string SimpleJsonConverter::Write(const Json& value) {
    return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::string SimpleJsonConverter::WritePretty(const Json& value) {
    return value.dump(4, ' ', false, Json::error_handler_t::replace);
}

void SimpleJsonConverter::Read(std::string_view text, Json& value) {
    value = Json::parse(text);
}

}  // namespace foundation
