#pragma once

#include "engine/core/listeners.h"

#include <filesystem>
#include <map>
#include <string>
#include <variant>

namespace engine {

// The device's small memory: whole numbers, real numbers and texts under text keys. What the player reached
// and chose lies here, so it is read with care and saved whole: when Save is called, when the player leaves
// the game for a while, and at the end. One store is current at a time: the one made last.
class Preferences {
public:
    using Value = std::variant<int, float, std::string>;

    // Keeps nothing beyond its own life: for tests and tools.
    Preferences() : Preferences(std::filesystem::path()) {}
    // Reads the file, if there is one. A damaged file is set aside under another name and reported, and the
    // store begins with what could be read. Throws when it cannot be set aside, for saving would destroy it.
    explicit Preferences(std::filesystem::path file);
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;
    // Saves what was not saved yet.
    ~Preferences();

    static Preferences& Current();
    static bool HasCurrent();

    // A key that holds a value of another type counts as absent.
    int GetInt(const std::string& key, int defaultValue = 0) const;
    float GetFloat(const std::string& key, float defaultValue = 0) const;
    std::string GetString(const std::string& key, const std::string& defaultValue = "") const;
    void SetInt(const std::string& key, int value) { Set(key, value); }
    void SetFloat(const std::string& key, float value) { Set(key, value); }
    void SetString(const std::string& key, std::string value) { Set(key, std::move(value)); }

    bool HasKey(const std::string& key) const { return Find(key) != nullptr; }
    // Whatever lies under the key, or none.
    const Value* Find(const std::string& key) const;
    void Set(const std::string& key, Value value);
    void DeleteKey(const std::string& key);
    void DeleteAll();
    // False, and reported, when the disk refused; the values stay, and the next call tries again.
    bool Save();

private:
    template <typename T>
    T Get(const std::string& key, const T& defaultValue) const;
    void Load();

    std::filesystem::path file;
    std::map<std::string, Value> values;
    bool isChanged = false;
    Preferences* outer;
    Subscription pausing;
};

}  // namespace engine
