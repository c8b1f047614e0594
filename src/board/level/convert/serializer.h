#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

namespace board {

class ContentConverter;
class Parameter;

// How one form of level files stores the parameter of an entity, a mission or a setting: as a value that
// holds a record and does not name its type.
class ISerializer {
public:
    virtual ~ISerializer() = default;

    // Throws std::logic_error for a type that levels do not store.
    virtual std::string Serialize(Parameter& parameter, ContentConverter& converter) const = 0;
    // Throws LevelFormatError.
    virtual std::unique_ptr<Parameter> Deserialize(std::string_view stored, const std::type_info& type,
                                                   ContentConverter& converter) const = 0;
};

}  // namespace board
