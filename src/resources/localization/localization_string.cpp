/*
 * Stores texts by language and key and looks them up with English as the fallback. Loading goes
 * through the rows in order: the row "Language" sets up the columns, and the values of later rows
 * are matched to them by position.
 */
#include "resources/localization/localization_string.h"

#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"

#include <stdexcept>

#include <fmt/format.h>

namespace resources {

using engine::DeviceLanguage;
using foundation::CodeFamily;
using foundation::Debugger;
using foundation::Guard;

void LocalizationStringInfo::Fields(engine::JsonFields& fields) {
    fields.Required("key", key);
    fields.Required("values", values);
}

void LocalizationString::LoadStringInfosFromJson(std::string_view json, std::string_view source) {
    Guard<CodeFamily::Utility>(source, [&] {
        LoadStringInfos(engine::FromJsonText<std::vector<LocalizationStringInfo>>(json), source);
    });
}

void LocalizationString::LoadStringInfos(const std::vector<LocalizationStringInfo>& infos,
                                         std::string_view source) {
    // Belongs to this call alone, so each table has to bring its own "Language" row.
    std::vector<DeviceLanguage> columns;
    const auto load = [&](const LocalizationStringInfo& info) {
        for (size_t i = 0; i < info.values.size(); ++i) {
            if (info.key == "Language") {
                // The values "English", "Korean" make columns 0 and 1; in a later row "ok",
                // values[1] is then stored under Korean and "ok".
                columns.push_back(engine::LanguageFromName(info.values[i]));
                continue;
            }
            // Also met when a row comes before "Language". What was stored until then stays, even
            // the earlier texts of this row. A row that is too short is accepted and leaves the
            // last languages without a text.
            if (i >= columns.size())
                throw std::out_of_range("more texts than languages for the key " + info.key);
            if (strings.try_emplace({columns[i], info.key}, info.values[i]).second) continue;
            Debugger::Error(fmt::format("exception: stringKey: '[{}, {}]', there are two texts, ",
                                        NameOf(columns[i]), info.key));
        }
    };
    Guard<CodeFamily::Utility>(source, [&] {
        for (const LocalizationStringInfo& info : infos)
            load(info);
    });
}

std::string LocalizationString::GetString(DeviceLanguage language, const std::string& key,
                                          const std::string& defaultValue) const {
    const auto own = TryGetString(language, key);
    // An empty text counts as not translated and falls through to English, whose text is returned
    // even if it is empty.
    if (own && !own->empty()) return *own;
    if (const auto english = TryGetString(DeviceLanguage::English, key)) return *english;
    // Remembers the key without the language, so it is not reported again after a change of
    // language, nor after ClearStringInfos.
    if (missing.insert(key).second) Debugger::Error("LocalizationString Not Found: " + key);
    return defaultValue;
}

std::optional<std::string> LocalizationString::TryGetString(DeviceLanguage language,
                                                            const std::string& key) const {
    const auto found = strings.find({language, key});
    if (found == strings.end()) return std::nullopt;
    return found->second;
}

}  // namespace resources
