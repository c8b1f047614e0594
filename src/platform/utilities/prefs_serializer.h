#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/stack_trace.h"
#include "platform/core/module_guard.h"

#include <memory>
#include <optional>
#include <string>

namespace platform {

// Stands in for records that list their fields but are not marked with `static constexpr bool
// isSerializable`.
class NonSerialiazableTypeSurrogateSelector {
public:
    template <typename T>
    static constexpr bool isKnownType = !engine::detail::JsonRecord<T> || requires {
        requires T::isSerializable;
    };

    // None for a type that needs none.
    template <typename T>
    const NonSerialiazableTypeSurrogateSelector* GetSurrogate() const {
        return isKnownType<T> ? nullptr : this;
    }

    void ChainSelector(std::shared_ptr<NonSerialiazableTypeSurrogateSelector> next) {
        nextSelector = std::move(next);
    }
    const NonSerialiazableTypeSurrogateSelector* GetNextSelector() const { return nextSelector.get(); }

private:
    std::shared_ptr<NonSerialiazableTypeSurrogateSelector> nextSelector;
};

// Objects as Base64 texts that know their type. A failure is logged; nothing is stored then, and reading
// gives T's default.
class PrefsSerializer {
public:
    // Does not save the preferences.
    template <typename T>
    static void Save(const std::string& prefKey, const T* object) {
        foundation::Assertion::Check(object, "PrefsSerializer.Save SerializableObject instance is null");
        if (!object) return;
        if (const auto text = Encode(*object)) engine::Preferences::Current().SetString(prefKey, *text);
    }
    template <typename T>
    static T Load(const std::string& prefKey) {
        const engine::Preferences& preferences = engine::Preferences::Current();
        return preferences.HasKey(prefKey) ? Decode<T>(preferences.GetString(prefKey)) : T{};
    }

    template <typename T>
    static std::optional<std::string> Encode(const T& object) {
        return ModuleGuard("PrefsSerializer.Encode",
                           [&] { return std::optional(Pack(HandledName<T>(), engine::ToJson(object))); });
    }
    template <typename T>
    static T Decode(const std::string& serialized) {
        const auto read = [&] {
            return std::optional(engine::FromJson<T>(Unpack(HandledName<T>(), serialized)));
        };
        return ModuleGuard("PrefsSerializer.Decode", read).value_or(T{});
    }

    // From now on records need no mark.
    static void HandleNonSerializable();

private:
    using Selector = NonSerialiazableTypeSurrogateSelector;

    template <typename T>
    static std::string HandledName() {
        const std::string name = engine::NameOf(typeid(T));
        const bool isHandled =
            Selector::isKnownType<T> || (CurrentSelector() && CurrentSelector()->GetSurrogate<T>());
        if (!isHandled) throw std::invalid_argument(name + " is not marked as serializable");
        return name;
    }
    static const Selector* CurrentSelector();
    static std::string Pack(const std::string& type, engine::JsonValue value);
    static engine::JsonValue Unpack(const std::string& type, const std::string& serialized);
};

}  // namespace platform
