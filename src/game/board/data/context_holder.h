#pragma once

#include "engine/core/json/json_record.h"

#include <functional>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

namespace game {

// Owns a record that is kept as JSON under a key, in the JsonFileSystem: loaded on first use, saved on
// request. It is in the ContextPool from its making until it goes or the pool is reset.
class ContextHolderBase {
public:
    enum class Listener { Tell, Ignore };

    ContextHolderBase(const ContextHolderBase&) = delete;
    ContextHolderBase& operator=(const ContextHolderBase&) = delete;
    virtual ~ContextHolderBase();

    // False when nothing is stored, and the record is a new one. A text that does not fit throws
    // engine::JsonError, and leaves record and store as they are.
    bool LoadContext();
    virtual bool LoadContextFromJson(std::string_view json) = 0;
    virtual std::string ContextToJson() = 0;
    // Not one that was never loaded or set.
    void SaveContext(Listener listener = Listener::Tell);

    std::string key;
    // Gets the text that was saved.
    std::function<void(const std::string&)> OnSaveContext;

protected:
    ContextHolderBase();

private:
    virtual bool HasRecord() const = 0;
    virtual const std::type_info& RecordType() const = 0;
};

template <typename T>
class ContextHolder : public ContextHolderBase {
public:
    T& GetRecord() {
        if (!record) LoadContext();
        return *record;
    }
    void SetRecord(T newRecord) { record = std::move(newRecord); }

    bool LoadContextFromJson(std::string_view json) final {
        record = json.empty() ? T() : engine::FromJsonText<T>(json);
        return !json.empty();
    }
    std::string ContextToJson() final { return engine::ToJsonText(GetRecord()); }

private:
    bool HasRecord() const final { return record.has_value(); }
    const std::type_info& RecordType() const final { return typeid(T); }

    std::optional<T> record;
};

// All holders, in the order of their making. The first failure ends a walk and reaches the caller.
class ContextPool {
public:
    static const std::vector<ContextHolderBase*>& List();
    static void Add(ContextHolderBase& holder);
    static void Reset();
    static void LoadAllContext();
    static void SaveAllContext();
};

}  // namespace game
