#pragma once

#include "engine/core/date_time.h"
#include "game/board/storage/serialize_helper.h"

#include <string>

namespace game {

// The features' counters, flags, dates and records by key. Nothing here saves the preferences to the disk.
class PrefsHelper {
public:
    enum class Cache { Check, Bypass };

    static constexpr engine::JsonStyle SerializerSettings = SerializeHelper::SerializerSettings;

    static int GetInt(const std::string& key, int defaultValue = 0);
    static void SetInt(const std::string& key, int value);
    static bool GetBool(const std::string& key, bool defaultValue = false);
    static void SetBool(const std::string& key, bool value);
    // The cache keeps the first reading for the whole run, a default too. Only SetString changes it.
    static std::string GetString(const std::string& key, const std::string& defaultValue = "",
                                 Cache cache = Cache::Check);
    static void SetString(const std::string& key, const std::string& value);
    // When the preferences have changed below it.
    static void ForgetStrings();
    // To the second. The zero date when there is none.
    static engine::DateTime GetDate(const std::string& key);
    static void SetDate(const std::string& key, engine::DateTime value);

    template <typename T>
    static void SaveJson(const std::string& key, const T& data) {
        SerializeHelper::SaveJson(key, data);
    }
    // A new T when there is none, or a damaged one, which is reported.
    template <typename T>
    static T LoadJson(const std::string& key) {
        return SerializeHelper::LoadJson<T>(key).value_or(T());
    }
};

}  // namespace game
