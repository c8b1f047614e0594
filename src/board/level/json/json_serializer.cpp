/*
 * Stores parameters as JSON text by plugging JsonForm into ParameterRegistry. The registry finds
 * the concrete type at run time and calls JsonForm back with it as T, which leads on to WriteJson
 * or ReadJson. The converter is passed along all the way, so that the archive can offer it to the
 * fields.
 */
#include "board/level/json/json_serializer.h"

#include "board/level/convert/parameter_registry.h"
#include "board/level/json/json_archive.h"

namespace board {

namespace {

struct JsonForm {
    template <typename T>
    static std::string Write(T& parameter, ContentConverter& converter) {
        return WriteJson(parameter, &converter);
    }
    template <typename T>
    static T Read(std::string_view stored, ContentConverter& converter) {
        return ReadJson<T>(stored, &converter);
    }
};

}  // namespace

std::string JsonSerializer::Serialize(Parameter& parameter, ContentConverter& converter) const {
    return ParameterRegistry<JsonForm>::Write(parameter, converter);
}

std::unique_ptr<Parameter> JsonSerializer::Deserialize(std::string_view stored, const std::type_info& type,
                                                       ContentConverter& converter) const {
    return ParameterRegistry<JsonForm>::Read(stored, type, converter);
}

}  // namespace board
