#pragma once

#include "engine/core/date_time.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "platform/core/module_guard.h"

#include <optional>
#include <string>

namespace platform {

// What the preferences can't hold by themselves. Only SetAndSave saves.
class PrefsUtil {
public:
    static void SetAndSave(const std::string& key, engine::Preferences::Value value);
    // As on a phone that never had the game. What the phone has been asked to remind of goes first: only the
    // preferences know it.
    static void ForgetAll();

    // For what is counted on: whatever was stored, it is not below zero, and leaves room for as much again.
    static int GetCount(const std::string& key);

    // As 1 or 0.
    static void SetBool(const std::string& key, bool value);
    static bool GetBool(const std::string& key, bool defaultValue = false);

    // As JSON. One that is absent is reported, and stored as "null".
    template <typename T>
    static void SetObject(const std::string& key, const T& object) {
        SetJson(key, engine::ToJson(object));
    }
    // Nothing for an empty text, and for one that doesn't fit, which is logged. The default only stands in
    // for a key that is absent.
    template <typename T>
    static std::optional<T> GetObject(const std::string& key, std::optional<T> defaultValue = {}) {
        if (!engine::Preferences::Current().HasKey(key)) return defaultValue;
        const std::string text = engine::Preferences::Current().GetString(key);
        if (text.empty()) return std::nullopt;
        return ModuleGuard(("PrefsUtil.GetObject " + key).c_str(),
                           [&] { return engine::FromJsonText<std::optional<T>>(text); });
    }

    // As "yyyy-MM-dd HH:mm:ss"; the reading is kept as it is, be it UTC or local.
    static void SetDateTime(const std::string& key, engine::DateTime dateTime);
    // One that is absent or unreadable is an error and gives the zero date.
    static engine::DateTime GetDateTime(const std::string& key);
    static engine::DateTime GetDateTime(const std::string& key, engine::DateTime defaultValue);

private:
    static void SetJson(const std::string& key, const engine::JsonValue& json);
};

}  // namespace platform
