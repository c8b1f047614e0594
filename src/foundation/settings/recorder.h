#pragma once

#include "engine/core/preferences.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/simple_json_converter.h"

#include <concepts>
#include <exception>
#include <set>
#include <string>
#include <string_view>

namespace foundation {

namespace detail {

template <typename T>
concept PlainValue = std::same_as<T, int> || std::same_as<T, float> || std::same_as<T, std::string>;

template <typename T>
engine::Preferences::Value ToStored(const T& value) {
    if constexpr (PlainValue<T>) {
        return value;
    } else if constexpr (std::convertible_to<T, std::string_view>) {
        return std::string(value);
    } else if constexpr (std::same_as<T, bool>) {
        return value ? 1 : 0;
    } else if constexpr (std::same_as<T, engine::DateTime>) {
        return ToText(value, exactDateForm);
    } else {
        return SimpleJsonConverter::Serialize(value);
    }
}

// Throws when the entry does not fit T.
template <typename T>
T FromStored(const engine::Preferences::Value& stored) {
    if constexpr (PlainValue<T>) {
        return std::get<T>(stored);
    } else if constexpr (std::same_as<T, bool>) {
        return std::get<int>(stored) == 1;
    } else if constexpr (std::same_as<T, engine::DateTime>) {
        return ParseDateTime(std::get<std::string>(stored), exactDateForm).value();
    } else {
        return SimpleJsonConverter::Deserialize<T>(std::get<std::string>(stored));
    }
}

void LogInvalidEntry(const std::string& key, const std::exception& error);

}  // namespace detail

// Small state by key, of any type: numbers and texts lie in the store as they are, a flag as 1 or 0, a date
// as text to the second, anything else as JSON. Tests and tools hand it a store without a file, which forgets
// everything.
class PrefsRecorder {
public:
    // Without a store: over the one that is current at each call.
    explicit PrefsRecorder(engine::Preferences* store = nullptr) : store(store) {}

    // An entry that does not fit T gives the default, and a line in the log.
    template <typename T>
    T Get(const std::string& key, const T& defaultValue) const {
        const engine::Preferences::Value* const stored = Store().Find(key);
        if (!stored) return defaultValue;
        try {
            return detail::FromStored<T>(*stored);
        } catch (const std::exception& error) {
            detail::LogInvalidEntry(key, error);
            return defaultValue;
        }
    }
    template <typename T>
    void Set(const std::string& key, const T& value) {
        Store().Set(key, detail::ToStored(value));
    }

    bool HasKey(const std::string& key) const { return Store().HasKey(key); }
    void DeleteKey(const std::string& key) { Store().DeleteKey(key); }
    void SaveAll() { Store().Save(); }
    // Everything in the store, whoever wrote it.
    void DeleteAll() { Store().DeleteAll(); }

protected:
    engine::Preferences& Store() const { return store ? *store : engine::Preferences::Current(); }

private:
    engine::Preferences* store;
};

// A recorder that knows the keys written through it and counts how often it was saved. Entries lie under the
// caller's keys; the prefix tells the notes of several documents apart.
class PrefsDocument : private PrefsRecorder {
public:
    explicit PrefsDocument(const std::string& prefix, engine::Preferences* store = nullptr)
        : PrefsRecorder(store),
          versionKey(prefix + "PrefsDocument_Version"),
          keysKey(prefix + "PrefsDocument_Keys"),
          keys(Get(keysKey, std::set<std::string>())) {}

    using PrefsRecorder::Get;
    using PrefsRecorder::HasKey;
    template <typename T>
    void Set(const std::string& key, const T& value) {
        keys.insert(key);
        PrefsRecorder::Set(key, value);
    }

    int Version() const { return Get(versionKey, 0); }
    const std::set<std::string>& GetKeys() const { return keys; }
    void SaveAll();
    // Of this document only.
    void DeleteAll();

    // All entries as one JSON object, and back: what the text names replaces what is here. Throws, and
    // changes nothing, when it is no such object.
    std::string Serialize() const;
    void Deserialize(std::string_view text);

private:
    std::string versionKey;
    std::string keysKey;
    std::set<std::string> keys;
};

}  // namespace foundation
