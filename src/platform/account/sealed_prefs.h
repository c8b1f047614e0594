#pragma once

#include "engine/core/json/json_record.h"

#include <functional>
#include <optional>
#include <string>

namespace platform {

// Records that hold a secret: in the preferences like any other, but sealed by the phone. Every change saves.
// Reading and writing throw while the phone's secret store fails, and then change nothing.
class SealedPrefs {
public:
    template <typename T>
    static void SetObject(const std::string& key, const T& object) {
        SetText(key, engine::ToJsonText(object));
    }
    // One that an earlier build left plain is sealed now. One that can't be opened or doesn't fit is
    // reported, moved to KEY.damagedN and counts as none.
    template <typename T>
    static std::optional<T> GetObject(const std::string& key) {
        std::optional<T> object;
        Read(key, [&](std::string_view text) { object = engine::FromJsonText<T>(text); });
        return object;
    }
    // The record's JSON, without a report or a change.
    static std::optional<std::string> Peek(const std::string& key);

private:
    static void SetText(const std::string& key, std::string_view text);
    static void Read(const std::string& key, const std::function<void(std::string_view)>& parse);
};

}  // namespace platform
