#pragma once

#include "engine/core/date_time.h"
#include "engine/core/preferences.h"

#include <string>

namespace platform {

// What the preferences can't hold by themselves. Only SetAndSave saves.
class PrefsUtil {
public:
    static void SetAndSave(const std::string& key, engine::Preferences::Value value);

    // As 1 or 0.
    static void SetBool(const std::string& key, bool value);
    static bool GetBool(const std::string& key, bool defaultValue = false);

    // As "yyyy-MM-dd HH:mm:ss"; the reading is kept as it is, be it UTC or local.
    static void SetDateTime(const std::string& key, engine::DateTime dateTime);
    // One that is absent or unreadable is an error and gives the zero date.
    static engine::DateTime GetDateTime(const std::string& key);
    static engine::DateTime GetDateTime(const std::string& key, engine::DateTime defaultValue);
};

}  // namespace platform
