/*
 * Keeps flags, JSON and dates in the current preferences as ints and strings, and reads them back
 * with defaults or limits. Dates pass through SafeConvertUtil, whose strict and lenient readings
 * serve the two forms of GetDateTime. The typed setters leave their change unsaved until something
 * calls Save.
 */
#include "platform/utilities/prefs_util.h"

#include "platform/core/module_guard.h"
#include "platform/notifications/alarm.h"
#include "platform/utilities/safe_convert_util.h"

#include <algorithm>
#include <limits>

namespace platform {

using engine::Preferences;

void PrefsUtil::SetAndSave(const std::string& key, Preferences::Value value) {
    Preferences::Current().Set(key, std::move(value));
    Preferences::Current().Save();
}

void PrefsUtil::ForgetAll() {
    Alarm::AllUnregister();
    Preferences::Current().DeleteAll();
    Preferences::Current().Save();
}

int PrefsUtil::GetCount(const std::string& key) {
    // A stored -3 gives 0 and 2147483647 gives 1073741823, so doubling the result still fits an
    // int.
    return std::clamp(Preferences::Current().GetInt(key), 0, std::numeric_limits<int>::max() / 2);
}

void PrefsUtil::SetBool(const std::string& key, bool value) {
    CheckTexts("PrefsUtil.SetBool", {{"key", key}});
    Preferences::Current().SetInt(key, value ? 1 : 0);
}

bool PrefsUtil::GetBool(const std::string& key, bool defaultValue) {
    CheckTexts("PrefsUtil.GetBool", {{"key", key}});
    // HasKey tells a stored 0, which is false, from an absent key, which gives the default.
    // Numbers other than 0 read as true.
    return Preferences::Current().HasKey(key) ? Preferences::Current().GetInt(key) != 0 : defaultValue;
}

void PrefsUtil::SetJson(const std::string& key, const engine::JsonValue& json) {
    CheckTexts("PrefsUtil.SetObject", {{"key", key}});
    foundation::Assertion::Check(!json.IsNull(), "PrefsUtil.SetObject obj instance is null");
    Preferences::Current().SetString(key, json.ToText());
}

void PrefsUtil::SetDateTime(const std::string& key, engine::DateTime dateTime) {
    CheckTexts("PrefsUtil.SetDateTime", {{"key", key}});
    Preferences::Current().SetString(key, SafeConvertUtil::DateTimeToString(dateTime));
}

engine::DateTime PrefsUtil::GetDateTime(const std::string& key) {
    CheckTexts("PrefsUtil.GedDateTime", {{"key", key}});
    return SafeConvertUtil::StringToDateTime(Preferences::Current().GetString(key));
}

engine::DateTime PrefsUtil::GetDateTime(const std::string& key, engine::DateTime defaultValue) {
    CheckTexts("PrefsUtil.GedDateTime", {{"key", key}});
    // Returning here keeps an absent key free of the warning that an unreadable text causes below;
    // both end in the default.
    if (!Preferences::Current().HasKey(key)) return defaultValue;
    return SafeConvertUtil::TryStringToDateTime(Preferences::Current().GetString(key)).value_or(defaultValue);
}

}  // namespace platform
