#pragma once

#include "engine/core/listeners.h"
#include "engine/core/spare_room.h"

#include <filesystem>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace engine {

// The device's small memory: whole numbers, real numbers and texts under text keys. What the player reached
// and chose lies here, so it is read with care and saved whole: when Save is called, when the player leaves
// the game for a while, and at the end. One store is current at a time: the one made last.
class Preferences {
public:
    using Value = std::variant<int, float, std::string>;

    // Makes one write of all changes during its life, such as a grant and the mark that it was given: saves
    // are put off until the outermost batch ends, which saves. One that a failure ends takes its changes
    // back. Never held across a wait.
    class [[nodiscard]] Batch {
    public:
        explicit Batch(Preferences& preferences = Current());
        Batch(const Batch&) = delete;
        Batch& operator=(const Batch&) = delete;
        ~Batch();

    private:
        Preferences& preferences;
        std::map<std::string, Value> before;
        int failuresBefore;
    };

    // A store apart is somebody's own, and never the current one.
    enum class Role { Current, Apart };

    // What the latest save met with, from the lightest to the worst.
    enum class Trouble {
        None,
        LittleRoom,  // the disk is full, and took the values only because some room was kept for them
        NoRoom,      // the disk is full, and the values aren't stored
        NoAccess,    // the disk refuses them for another reason
    };

    // Keeps nothing beyond its own life: for tests and tools.
    Preferences() : Preferences(std::filesystem::path()) {}
    // Reads the file, if there is one. A damaged file is set aside under another name and reported, and the
    // store begins with the one that was saved before it, or else with what could be read. Throws when it
    // cannot be set aside, for saving would destroy it.
    explicit Preferences(std::filesystem::path file, Role role = Role::Current);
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
    std::vector<std::string> Keys() const;
    // Whatever lies under the key, or none.
    const Value* Find(const std::string& key) const;
    void Set(const std::string& key, Value value);
    void DeleteKey(const std::string& key);
    void DeleteAll();
    // Writes only when something changed. False, and reported, when the disk refused; the values stay, and
    // the next call tries again.
    bool Save();
    Trouble LatestTrouble() const { return trouble; }

private:
    template <typename T>
    T Get(const std::string& key, const T& defaultValue) const;
    void Load();
    std::error_code Write(const std::string& text) const;
    void ReportUnsaved(const std::error_code& error) const;

    std::filesystem::path file, formerFile;
    SpareRoom spareRoom;
    Trouble trouble = Trouble::None;
    std::map<std::string, Value> values;
    bool isChanged = false;
    int openBatches = 0;
    Preferences* outer;
    Subscription pausing;
};

}  // namespace engine
