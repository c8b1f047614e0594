#pragma once

#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "foundation/extensions/date_text.h"

#include <concepts>
#include <exception>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace foundation {

// Small state by key, of any type, for code that doesn't care where it is kept.
class IRecorder {
public:
    virtual ~IRecorder() = default;

    // An entry that does not fit T gives the default, and a line in the log.
    template <typename T>
    T Get(const std::string& key, const T& defaultValue) const {
        if (!HasKey(key)) return defaultValue;
        try {
            const engine::JsonValue value = Read(key, FormOf<T>());
            if constexpr (std::same_as<T, engine::DateTime>) {
                return ToExactDateTime(value.AsText());
            } else {
                return engine::FromJson<T>(value);
            }
        } catch (const std::exception& error) {
            LogMisfit("Get", key, typeid(T), error);
            return defaultValue;
        }
    }
    // A date is kept to the second. False, and a line in the log, when the value can't be stored.
    template <typename T>
    bool Set(const std::string& key, const T& value) {
        try {
            if constexpr (std::same_as<T, engine::DateTime>) {
                Write(key, ToExactString(value), Form::Text);
            } else if constexpr (std::convertible_to<T, std::string_view>) {
                Write(key, std::string_view(value), Form::Text);
            } else {
                Write(key, engine::ToJson(value), FormOf<T>());
            }
            return true;
        } catch (const std::exception& error) {
            LogMisfit("Set", key, typeid(T), error);
            return false;
        }
    }

    virtual bool HasKey(const std::string& key) const = 0;
    virtual void DeleteKey(const std::string& key) = 0;
    virtual void SaveAll() = 0;
    virtual void DeleteAll() = 0;

protected:
    // Any: whatever the entry, or the value, is by itself.
    enum class Form { Integer, Flag, Real, Text, Json, Any };

    // Throws when the entry has not that form.
    virtual engine::JsonValue Read(const std::string& key, Form form) const = 0;
    virtual void Write(const std::string& key, const engine::JsonValue& value, Form form) = 0;
    virtual void LogMisfit(const char* operation, const std::string& key, const std::type_info& type,
                           const std::exception& error) const = 0;

private:
    template <typename T>
    static constexpr Form FormOf() {
        if (std::same_as<T, int>) return Form::Integer;
        if (std::same_as<T, bool>) return Form::Flag;
        if (std::same_as<T, float>) return Form::Real;
        if (std::same_as<T, std::string> || std::same_as<T, engine::DateTime>) return Form::Text;
        return std::same_as<T, engine::JsonValue> ? Form::Any : Form::Json;
    }
};

// Forgets everything when it goes: for tests and tools.
class MemoryRecorder : public virtual IRecorder {
public:
    bool HasKey(const std::string& key) const override { return records.contains(key); }
    void DeleteKey(const std::string& key) override { records.erase(key); }
    void SaveAll() override {}
    void DeleteAll() override { records.clear(); }

protected:
    engine::JsonValue Read(const std::string& key, Form form) const override;
    void Write(const std::string& key, const engine::JsonValue& value, Form) override {
        records[key] = value;
    }
    void LogMisfit(const char* operation, const std::string& key, const std::type_info& type,
                   const std::exception& error) const override;

    engine::JsonObject records;
};

// Numbers and texts lie in the preferences as they are, a flag as 1 or 0, anything else as JSON.
class PrefsRecorder : public virtual IRecorder {
public:
    // Without a store: over the one that is current at each call.
    explicit PrefsRecorder(engine::Preferences* store = nullptr) : store(store) {}

    bool HasKey(const std::string& key) const override { return Store().HasKey(key); }
    void DeleteKey(const std::string& key) override { Store().DeleteKey(key); }
    void SaveAll() override { Store().Save(); }
    // Everything in the store, whoever wrote it.
    void DeleteAll() override { Store().DeleteAll(); }

protected:
    engine::JsonValue Read(const std::string& key, Form form) const override;
    void Write(const std::string& key, const engine::JsonValue& value, Form form) override;
    void LogMisfit(const char* operation, const std::string& key, const std::type_info& type,
                   const std::exception& error) const override;

private:
    static Form OwnForm(const engine::JsonValue& value);
    engine::Preferences& Store() const { return store ? *store : engine::Preferences::Current(); }

    engine::Preferences* store;
};

// A record that lives in a recorder under a key of its own. It is read once, when it is first needed.
template <typename TRecord>
class RecordBase {
public:
    explicit RecordBase(IRecorder& recorder) : recorder(&recorder) {}
    virtual ~RecordBase() = default;

    IRecorder& Recorder() const { return *recorder; }
    void SetRecorder(IRecorder& newRecorder) { recorder = &newRecorder; }
    TRecord& Record() {
        if (!record) record = Load();
        return *record;
    }

    virtual std::string Key() const = 0;
    // Into the recorder; its SaveAll makes that last.
    virtual void Save() { recorder->Set(Key(), Record()); }
    virtual TRecord Load() const { return recorder->Get(Key(), TRecord()); }

private:
    IRecorder* recorder;
    std::optional<TRecord> record;
};

}  // namespace foundation
