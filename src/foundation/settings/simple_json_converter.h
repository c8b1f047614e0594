#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json_fwd.hpp>

namespace foundation {

// Objects to JSON text and back. A type takes part by the functions to_json and from_json beside it (see
// nlohmann-json); whoever converts includes <nlohmann/json.hpp> in the .cpp.
class SimpleJsonConverter {
public:
    template <typename T, typename Json = nlohmann::json>
    static std::string Serialize(const T& object) {
        return Write(Json(object));
    }
    // Throws when the text is no JSON, with line and column, and when it does not fit T. Only T's from_json
    // can tell which member does not fit.
    template <typename T, typename Json = nlohmann::json>
    static T Deserialize(std::string_view text) {
        Json value;
        Read(text, value);
        return value.template get<T>();
    }

    // Changes only what the text names.
    template <typename T, typename Json = nlohmann::json>
    static void DeserializeInto(std::string_view text, T& object) {
        Json value;
        Read(text, value);
        value.get_to(object);
    }

    static std::string Write(const nlohmann::json& value);
    static std::string WritePretty(const nlohmann::json& value);
    static void Read(std::string_view text, nlohmann::json& value);
};

}  // namespace foundation
