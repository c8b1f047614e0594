#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"

#include <exception>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace foundation {

// The texts that ReportingJson hands to a module's log.
std::string DescribeUnwrittenJson(const std::exception& error, const std::type_info& type);
std::string DescribeUnreadJson(const std::exception& error, std::string_view text);

// JSON for modules that go on when a conversion fails: it is reported to their log, and gives nothing.
template <void (*report)(std::string_view message)>
class ReportingJson {
public:
    static constexpr engine::JsonStyle SerializerSettings{.nulls = engine::JsonNulls::Omit,
                                                          .layout = engine::JsonLayout::Indented};

    template <typename T>
    static std::optional<std::string> Serialize(const T& object) {
        try {
            return engine::ToJsonText(object, SerializerSettings);
        } catch (const std::exception& error) {
            report(DescribeUnwrittenJson(error, typeid(T)));
            return std::nullopt;
        }
    }
    template <typename T>
    static std::optional<T> Deserialize(std::string_view text) {
        try {
            return engine::FromJsonText<std::optional<T>>(text, SerializerSettings);
        } catch (const std::exception& error) {
            report(DescribeUnreadJson(error, text));
            return std::nullopt;
        }
    }

    // In the preferences. What cannot be written leaves the stored text as it is.
    template <typename T>
    static void SaveJson(const std::string& key, const T& object) {
        if (std::optional<std::string> text = Serialize(object))
            engine::Preferences::Current().SetString(key, std::move(*text));
    }
    template <typename T>
    static std::optional<T> LoadJson(const std::string& key) {
        const std::string text = engine::Preferences::Current().GetString(key);
        return text.empty() ? std::nullopt : Deserialize<T>(text);
    }
};

}  // namespace foundation
