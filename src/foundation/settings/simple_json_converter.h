#pragma once

#include "engine/core/json/json_record.h"

#include <memory>
#include <string>
#include <string_view>

namespace foundation {

class ISimpleJsonSerializer {
public:
    virtual ~ISimpleJsonSerializer() = default;
    virtual std::string Serialize(const engine::JsonValue& value) const = 0;
    virtual engine::JsonValue Deserialize(std::string_view text) const = 0;
};

class PackageSimpleJsonSerializer final : public ISimpleJsonSerializer {
public:
    // Installs one as the converter's.
    static void Initialize();

    std::string Serialize(const engine::JsonValue& value) const override { return value.ToText(); }
    engine::JsonValue Deserialize(std::string_view text) const override {
        return engine::JsonValue::Parse(text);
    }
    std::string SerializePretty(const engine::JsonValue& value) const {
        return value.ToText(engine::JsonLayout::Indented);
    }
};

// Records (see json_record.h) to JSON text and back, in the default style, for the shared modules.
class SimpleJsonConverter {
public:
    template <typename T>
    static std::string Serialize(const T& object) {
        return Serializer().Serialize(engine::ToJson(object));
    }
    // Throws when the text is no JSON, with line and column, and when it does not fit T, with the member.
    template <typename T>
    static T Deserialize(std::string_view text) {
        return engine::FromJson<T>(Serializer().Deserialize(text));
    }
    // Changes only what the text names.
    template <typename T>
    static void DeserializeInto(std::string_view text, T& object) {
        engine::FromJsonInto(Serializer().Deserialize(text), object);
    }

    // A PackageSimpleJsonSerializer while no other is set.
    static const ISimpleJsonSerializer& Serializer();
    static void SetSerializer(std::unique_ptr<ISimpleJsonSerializer> serializer);
};

}  // namespace foundation
