#pragma once

#include "platform/common_db/records.h"

#include <set>

namespace platform::common_db {

// A player's shared values: whole numbers, real numbers and texts, each kind with keys of its own. It shares
// its maps with whoever gave them, and so does a copy of it.
class CommonDBData {
public:
    // For the maps that other services send along with a player. One that is none begins empty.
    static CommonDBData Create(SharedMap<int> intData, SharedMap<float> floatData,
                               SharedMap<std::string> stringData);
    // No key counts as changed afterwards.
    void Replace(const std::optional<Common>& common);

    bool HasKey(const std::string& key) const;
    // A missing key is added with its default, which is no change.
    int GetInt(const std::string& key, int defaultValue) { return ints.Get(key, defaultValue); }
    float GetFloat(const std::string& key, float defaultValue) { return floats.Get(key, defaultValue); }
    std::string GetString(const std::string& key, const std::string& defaultValue) {
        return strings.Get(key, defaultValue);
    }

    const SharedMap<int>& IntData() const { return ints.data; }
    const SharedMap<float>& FloatData() const { return floats.data; }
    const SharedMap<std::string>& StringData() const { return strings.data; }

    // The stored form, whose names are not those of the wire.
    void Fields(engine::JsonFields& fields);

private:
    // Only the player's own record is changed.
    friend class CommonDBPrefs;

    template <typename Value>
    struct Values {
        using Map = std::map<std::string, Value>;

        explicit Values(SharedMap<Value> map = {}) : data(map ? std::move(map) : std::make_shared<Map>()) {}

        Value Get(const std::string& key, const Value& defaultValue) {
            return data->try_emplace(key, defaultValue).first->second;
        }
        void Set(const std::string& key, const Value& value) {
            (*data)[key] = value;
            dirtyKey.insert(key);
        }
        SharedMap<Value> FilterDataMap() const;
        void RestoreDirty(const SharedMap<Value>& sent);

        SharedMap<Value> data;
        std::set<std::string> dirtyKey;
    };

    void SetInt(const std::string& key, int value) { ints.Set(key, value); }
    void SetFloat(const std::string& key, float value) { floats.Set(key, value); }
    void SetString(const std::string& key, const std::string& value) { strings.Set(key, value); }
    UpdateRequest GetUpdateRequestFromDirty() const;
    void ClearDirty();
    void RestoreDirty(const UpdateRequest& request);

    Values<int> ints;
    Values<float> floats;
    Values<std::string> strings;
};

}  // namespace platform::common_db
