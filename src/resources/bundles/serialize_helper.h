#pragma once

#include "engine/core/preferences.h"
#include "foundation/settings/reporting_json.h"

#include <optional>
#include <string>
#include <string_view>

namespace resources {

void ReportBundleJsonError(std::string_view message);

// JSON as the catalogues have it.
class SerializeHelper : public foundation::ReportingJson<ReportBundleJsonError> {
public:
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
};

}  // namespace resources
