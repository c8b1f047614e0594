#pragma once

#include "engine/core/clock.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/simple_json_converter.h"

#include <optional>
#include <string>

namespace foundation {

// One value of the device's preferences, under a key of its own. Nothing here saves the store.
template <typename T>
class Prefs {
public:
    explicit Prefs(std::string key) : key(std::move(key)) {}
    const std::string& Key() const { return key; }
    T Get(const T& defaultValue = {}) const;
    void Set(const T& value) const;

private:
    std::string key;
};

using IntPrefs = Prefs<int>;
using FloatPrefs = Prefs<float>;
using StringPrefs = Prefs<std::string>;

// The same with a memory in front: what was read or written through it, the default of the first reading too.
// Changes that come by another way show only after PrefsCacher::Clear.
template <typename T>
class CachedPrefs {
public:
    explicit CachedPrefs(std::string key) : key(std::move(key)) {}
    T Get(const T& defaultValue = {}) const;
    void Set(const T& value) const;

private:
    std::string key;
};

using CachedIntPrefs = CachedPrefs<int>;
using CachedFloatPrefs = CachedPrefs<float>;
using CachedStringPrefs = CachedPrefs<std::string>;

class PrefsCacher {
public:
    static int GetInt(const std::string& key, int value) { return CachedIntPrefs(key).Get(value); }
    static float GetFloat(const std::string& key, float value) { return CachedFloatPrefs(key).Get(value); }
    static std::string GetString(const std::string& key, const std::string& value = "") {
        return CachedStringPrefs(key).Get(value);
    }
    static void SetInt(const std::string& key, int value) { CachedIntPrefs(key).Set(value); }
    static void SetFloat(const std::string& key, float value) { CachedFloatPrefs(key).Set(value); }
    static void SetString(const std::string& key, const std::string& value) {
        CachedStringPrefs(key).Set(value);
    }
    static void Clear();
};

// A date, kept as text to the second. A text that is no date reads as the default.
template <typename Text>
class BasicDateTimePrefs {
public:
    explicit BasicDateTimePrefs(std::string key, engine::DateTime defaultValue = {})
        : text(std::move(key)), defaultValue(defaultValue) {}

    engine::DateTime Get() const { return ParseDateTime(text.Get()).value_or(defaultValue); }
    void Set(engine::DateTime time) const { text.Set(ToGeneralText(time)); }
    void SetNow() const { Set(engine::Clock::Now()); }

private:
    Text text;
    engine::DateTime defaultValue;
};

using DateTimePrefs = BasicDateTimePrefs<StringPrefs>;
using CachedDateTimePrefs = BasicDateTimePrefs<CachedStringPrefs>;

// An object, kept as JSON text; read once and then remembered.
template <typename T>
class JsonPrefs {
public:
    explicit JsonPrefs(std::string key) : text(std::move(key)) {}

    // A text that does not fit T is reported and reads as the default.
    T Get(const T& defaultValue = {}) {
        if (!cache) {
            const std::string stored = text.Get();
            if (stored.empty()) return defaultValue;
            Guard<CodeFamily::Utility>(text.Key(),
                                       [&] { cache = SimpleJsonConverter::Deserialize<T>(stored); });
        }
        return cache.value_or(defaultValue);
    }
    void Set(const T& value) {
        text.Set(SimpleJsonConverter::Serialize(value));
        cache = value;
    }

private:
    StringPrefs text;
    std::optional<T> cache;
};

}  // namespace foundation
