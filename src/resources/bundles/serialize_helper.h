#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"

#include <exception>
#include <optional>
#include <string>
#include <string_view>

namespace resources {

// JSON as the catalogues have it. What fails is logged, and gives nothing.
class SerializeHelper {
public:
    static constexpr engine::JsonStyle SerializerSettings{.nulls = engine::JsonNulls::Omit,
                                                          .layout = engine::JsonLayout::Indented};

    template <typename T>
    static std::optional<std::string> Serialize(const T& object) {
        try {
            return engine::ToJsonText(object, SerializerSettings);
        } catch (const std::exception& error) {
            ReportWriting(error, typeid(T));
            return std::nullopt;
        }
    }
    template <typename T>
    static std::optional<T> Deserialize(std::string_view text) {
        try {
            return engine::FromJsonText<std::optional<T>>(text);
        } catch (const std::exception& error) {
            ReportReading(error, text);
            return std::nullopt;
        }
    }

    // In the preferences.
    template <typename T>
    static void SaveJson(const std::string& key, const T& object) {
        if (const auto text = Serialize(object)) engine::Preferences::Current().SetString(key, *text);
    }
    template <typename T>
    static std::optional<T> LoadJson(const std::string& key) {
        const std::string text = engine::Preferences::Current().GetString(key);
        return text.empty() ? std::nullopt : Deserialize<T>(text);
    }

private:
    static void ReportWriting(const std::exception& error, const std::type_info& type);
    static void ReportReading(const std::exception& error, std::string_view text);
};

}  // namespace resources
