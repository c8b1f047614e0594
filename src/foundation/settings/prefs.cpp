/*
 * Binds typed values to the device's preferences and puts a shared cache in front. Prefs goes to
 * the store on each call; CachedPrefs asks it only for a key that the cache lacks, and writes to
 * both.
 */
#include "foundation/settings/prefs.h"

#include "foundation/diagnostics/singleton.h"

#include <map>
#include <tuple>

namespace foundation {

using engine::Preferences;

template <>
int IntPrefs::Get(const int& defaultValue) const {
    return Preferences::Current().GetInt(key, defaultValue);
}

template <>
void IntPrefs::Set(const int& value) const {
    Preferences::Current().SetInt(key, value);
}

template <>
float FloatPrefs::Get(const float& defaultValue) const {
    return Preferences::Current().GetFloat(key, defaultValue);
}

template <>
void FloatPrefs::Set(const float& value) const {
    Preferences::Current().SetFloat(key, value);
}

template <>
std::string StringPrefs::Get(const std::string& defaultValue) const {
    return Preferences::Current().GetString(key, defaultValue);
}

template <>
void StringPrefs::Set(const std::string& value) const {
    Preferences::Current().SetString(key, value);
}

namespace {

template <typename T>
using Cached = std::map<std::string, T>;

struct Cache : Singleton<Cache> {
    // One map for each type, so a key used as int and as text has two separate entries.
    std::tuple<Cached<int>, Cached<float>, Cached<std::string>> values;
};

template <typename T>
Cached<T>& CachedValues() {
    return std::get<Cached<T>>(Cache::Instance().values);
}

}  // namespace

template <typename T>
T CachedPrefs<T>::Get(const T& defaultValue) const {
    // A single lookup serves both cases: a known entry comes back untouched, and a new one holds
    // the default until the store's answer replaces it. For a key absent from the store, Get(1)
    // followed by Get(2) gives 1 twice.
    const auto [entry, isNew] = CachedValues<T>().try_emplace(key, defaultValue);
    if (isNew) entry->second = Prefs<T>(key).Get(defaultValue);
    return entry->second;
}

template <typename T>
void CachedPrefs<T>::Set(const T& value) const {
    CachedValues<T>().insert_or_assign(key, value);
    Prefs<T>(key).Set(value);
}

template class CachedPrefs<int>;
template class CachedPrefs<float>;
template class CachedPrefs<std::string>;

void PrefsCacher::Clear() {
    Cache::Instance().values = {};
}

}  // namespace foundation
