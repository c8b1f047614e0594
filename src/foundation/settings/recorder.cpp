#include "foundation/settings/recorder.h"

#include "foundation/diagnostics/debugger.h"

#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace foundation {

using Json = nlohmann::json;

void detail::LogInvalidEntry(const std::string& key, const std::exception& error) {
    Debugger::Verbose(fmt::format("PrefsRecorder.Get: Invalid Type. {}: {}", key, error.what()));
}

void PrefsDocument::SaveAll() {
    Set(versionKey, Version() + 1);
    keys.insert(keysKey);
    Set(keysKey, keys);
    PrefsRecorder::SaveAll();
}

void PrefsDocument::DeleteAll() {
    for (const std::string& key : keys)
        DeleteKey(key);
    keys.clear();
    PrefsRecorder::SaveAll();
}

std::string PrefsDocument::Serialize() const {
    Json entries = Json::object();
    for (const std::string& key : keys) {
        if (const engine::Preferences::Value* const value = Store().Find(key))
            std::visit([&](const auto& plain) { entries[key] = plain; }, *value);
    }
    return SimpleJsonConverter::Write(entries);
}

void PrefsDocument::Deserialize(std::string_view text) {
    const Json entries = Json::parse(text);
    if (!entries.is_object()) throw std::invalid_argument("the text holds no table of keys and values");
    for (const auto& [key, value] : entries.items()) {
        if (value.is_boolean()) {
            Set(key, value.get<bool>());
        } else if (value.is_number_integer() && value.get<double>() == value.get<int>()) {
            Set(key, value.get<int>());
        } else if (value.is_number_float()) {
            Set(key, value.get<float>());
        } else {
            Set(key, value.is_string() ? value.get<std::string>() : value.dump());
        }
    }
}

}  // namespace foundation
