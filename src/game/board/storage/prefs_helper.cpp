/*
 * Reads and writes single values in the preferences by key, through the typed classes of the
 * foundation. Flags are kept as the integers 1 and 0, and strings can be answered from a map in
 * memory that all callers share.
 */
#include "game/board/storage/prefs_helper.h"

#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/prefs.h"

#include <map>

namespace game {
namespace {

struct CachedStrings : foundation::Singleton<CachedStrings> {
    std::map<std::string, std::string> values;
};

}  // namespace

int PrefsHelper::GetInt(const std::string& key, int defaultValue) {
    return foundation::IntPrefs(key).Get(defaultValue);
}

void PrefsHelper::SetInt(const std::string& key, int value) {
    foundation::IntPrefs(key).Set(value);
}

bool PrefsHelper::GetBool(const std::string& key, bool defaultValue) {
    // Only a stored 1 is true, so a stored 2 reads as false even when the default is true.
    return GetInt(key, defaultValue ? 1 : 0) == 1;
}

void PrefsHelper::SetBool(const std::string& key, bool value) {
    SetInt(key, value ? 1 : 0);
}

std::string PrefsHelper::GetString(const std::string& key, const std::string& defaultValue, Cache cache) {
    if (cache == Cache::Bypass) return foundation::StringPrefs(key).Get(defaultValue);
    auto& cached = CachedStrings::Instance().values;
    // The inner call bypasses the map, or it would call itself without end.
    if (!cached.contains(key)) cached.emplace(key, GetString(key, defaultValue, Cache::Bypass));
    return cached[key];
}

void PrefsHelper::SetString(const std::string& key, const std::string& value) {
    auto& cached = CachedStrings::Instance().values;
    // A key that hasn't been read yet stays out of the map, and its first reading fetches what is
    // stored here.
    if (cached.contains(key)) cached[key] = value;
    foundation::StringPrefs(key).Set(value);
}

void PrefsHelper::ForgetStrings() {
    CachedStrings::Instance().values.clear();
}

engine::DateTime PrefsHelper::GetDate(const std::string& key) {
    return foundation::DateTimePrefs(key).Get();
}

void PrefsHelper::SetDate(const std::string& key, engine::DateTime value) {
    foundation::DateTimePrefs(key).Set(value);
}

}  // namespace game
