#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"

#include <exception>
#include <optional>
#include <string>
#include <string_view>

namespace game {

// Records as the game stores and syncs them. The caller alone says which type is built: a type name in the
// text is an unknown member like any other, since these texts also come from the cloud.
class SerializeHelper {
public:
    static constexpr engine::JsonStyle SerializerSettings{.nulls = engine::JsonNulls::Omit,
                                                          .layout = engine::JsonLayout::Indented};

    // Empty, and reported, when the record refuses.
    template <typename T>
    static std::string Serialize(const T& data) {
        try {
            return engine::ToJsonText(data, SerializerSettings);
        } catch (const std::exception& error) {
            ReportUnwritten(error, typeid(T));
            return "";
        }
    }
    // Nothing for an empty text or null; nothing, and reported, for a text that does not fit.
    template <typename T>
    static std::optional<T> Deserialize(std::string_view text) {
        if (text.empty()) return std::nullopt;
        try {
            return engine::FromJsonText<std::optional<T>>(text, SerializerSettings);
        } catch (const std::exception& error) {
            ReportUnread(error, text);
            return std::nullopt;
        }
    }

    // What cannot be written leaves the stored text as it is.
    template <typename T>
    static void SaveJson(const std::string& key, const T& data) {
        std::string text = Serialize(data);
        if (!text.empty()) engine::Preferences::Current().SetString(key, std::move(text));
    }
    template <typename T>
    static std::optional<T> LoadJson(const std::string& key) {
        return Deserialize<T>(engine::Preferences::Current().GetString(key));
    }

private:
    static void ReportUnwritten(const std::exception& error, const std::type_info& type);
    static void ReportUnread(const std::exception& error, std::string_view text);
};

}  // namespace game
