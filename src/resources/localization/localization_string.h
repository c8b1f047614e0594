#pragma once

#include "engine/device/device_language.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {
class JsonFields;
}

namespace resources {

// A row of a string table: a key and its text in each of the table's languages.
struct LocalizationStringInfo {
    std::string key;
    std::vector<std::string> values;

    void Fields(engine::JsonFields& fields);
};

// The texts of all languages, so that a change of language loads nothing.
//
// A table is JSON: [{"key": "Language", "values": ["English", "Korean"]}, {"key": "ok", "values": ["OK",
// "확인"]}, ...]. The row "Language" comes first and names the columns.
class LocalizationString {
public:
    // Adds a table. A text that is there already stays, and is reported; a damaged table ends where the
    // damage is. `source` names it in the report.
    void LoadStringInfosFromJson(std::string_view json, std::string_view source = "LoadStringInfosFromJson");
    void LoadStringInfos(const std::vector<LocalizationStringInfo>& infos,
                         std::string_view source = "LoadStringInfos");
    void ClearStringInfos() { strings.clear(); }

    // In that language, else in English, else the default; then the key is reported once.
    std::string GetString(engine::DeviceLanguage language, const std::string& key,
                          const std::string& defaultValue) const;
    // In that language only; it may be empty.
    std::optional<std::string> TryGetString(engine::DeviceLanguage language, const std::string& key) const;

private:
    std::map<std::pair<engine::DeviceLanguage, std::string>, std::string> strings;
    mutable std::set<std::string> missing;
};

}  // namespace resources
