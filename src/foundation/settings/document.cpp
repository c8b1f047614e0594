/*
 * Tracks the keys of documents so that their entries can be listed, deleted and turned into JSON.
 * In PrefsDocument, Write notes each key, and SaveAll stores the list and a raised version before
 * the base saves.
 */
#include "foundation/settings/document.h"

namespace foundation {

std::vector<std::string> MemoryDocument::GetKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : records)
        keys.push_back(key);
    return keys;
}

// The list is read through keysKey, which must therefore stay declared before keys: members are
// initialised in order of declaration.
PrefsDocument::PrefsDocument(const std::string& prefix, engine::Preferences* store)
    : PrefsRecorder(store),
      versionKey(prefix + "PrefsDocument_Version"),
      keysKey(prefix + "PrefsDocument_Keys"),
      keys(Get(keysKey, std::set<std::string>())) {}

void PrefsDocument::SaveAll() {
    Set(versionKey, Version() + 1);
    keys.insert(keysKey);
    Set(keysKey, keys);
    PrefsRecorder::SaveAll();
}

void PrefsDocument::DeleteAll() {
    for (const std::string& key : keys)
        DeleteKey(key);
    // A list that could not be read names neither.
    DeleteKey(versionKey);
    DeleteKey(keysKey);
    keys.clear();
    PrefsRecorder::SaveAll();
}

void PrefsDocument::Write(const std::string& key, const engine::JsonValue& value, Form form) {
    keys.insert(key);
    PrefsRecorder::Write(key, value, form);
}

std::string DocumentJsonSerializer::Serialize(const IDocument& document) {
    engine::JsonValue entries = engine::JsonObject();
    for (const std::string& key : document.GetKeys()) {
        // A key deleted singly stays in PrefsDocument's list, so entries that are gone are passed
        // over here.
        if (document.HasKey(key)) entries.Set(key, document.Get(key, engine::JsonValue()));
    }
    return entries.ToText();
}

}  // namespace foundation
