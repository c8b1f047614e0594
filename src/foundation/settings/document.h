#pragma once

#include "foundation/settings/recorder.h"

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// A recorder that knows its keys and counts how often it was saved.
class IDocument : public virtual IRecorder {
public:
    virtual int Version() const = 0;
    virtual std::vector<std::string> GetKeys() const = 0;
};

class MemoryDocument final : public MemoryRecorder, public IDocument {
public:
    int Version() const override { return Get(versionKey, 0); }
    std::vector<std::string> GetKeys() const override;
    void SaveAll() override { Set(versionKey, Version() + 1); }

private:
    static constexpr const char* versionKey = "MemoryDocument_Version";
};

// Entries lie under the caller's keys; the prefix tells the notes of several documents apart.
class PrefsDocument final : public PrefsRecorder, public IDocument {
public:
    explicit PrefsDocument(const std::string& prefix, engine::Preferences* store = nullptr);

    int Version() const override { return Get(versionKey, 0); }
    std::vector<std::string> GetKeys() const override { return {keys.begin(), keys.end()}; }
    void SaveAll() override;
    // Of this document only.
    void DeleteAll() override;

private:
    void Write(const std::string& key, const engine::JsonValue& value, Form form) override;

    std::string versionKey;
    std::string keysKey;
    std::set<std::string> keys;
};

// All entries of a document as one JSON object, and back.
class DocumentJsonSerializer {
public:
    static std::string Serialize(const IDocument& document);

    // A new T, made of the arguments. None for an empty text or null; throws for anything else but an object.
    template <typename T, typename... Args>
    static std::unique_ptr<T> Deserialize(std::string_view text, Args&&... args) {
        const engine::JsonValue entries = text.empty() ? engine::JsonValue() : engine::JsonValue::Parse(text);
        if (entries.IsNull()) return nullptr;
        auto document = std::make_unique<T>(std::forward<Args>(args)...);
        for (const auto& [key, value] : entries.Members())
            document->Set(key, value);
        return document;
    }
};

}  // namespace foundation
