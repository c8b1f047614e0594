#pragma once

#include "engine/core/moment.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace platform {

// How a notification shows. Only the keep flag is remembered.
struct AlarmOptions {
    bool isSoundEnabled = false;
    bool bigText = false;
    std::string pictureName{};
    std::string background{};
    bool shouldKeep = false;
};

// The register of scheduled local notifications, at most one for each key. It lies in the preferences, so
// that a later run can cancel what this one has scheduled. Main thread only.
class Alarm {
public:
    struct Entry {
        std::string key;  // with the PREFIX
        int index = 0;    // by which the phone knows it
        std::string title;
        std::string msg;
        bool shouldKeep = false;
        int32_t dateTimeLowBits = 0;
        int32_t dateTimeHighBits = 0;

        // Local time.
        engine::DateTime Date() const;
        void SetDate(engine::DateTime date);
        void Fields(engine::JsonFields& fields);
    };

    static constexpr const char* PREFIX = "QJ_ALARM_";

    static int AlarmCount();
    // At a moment by the game's time, whatever the phone's clock shows then. One that is not in the future
    // changes nothing.
    static void Register(const std::string& key, const std::string& title, const std::string& message,
                         engine::Moment alarmTime, const AlarmOptions& options = {});
    // When the phone's own clock shows that.
    static void Register(const std::string& key, const std::string& title, const std::string& message,
                         engine::DateTime alarmTime, const AlarmOptions& options = {});
    static void Register(const std::string& key, const std::string& title, const std::string& message,
                         double intervalHours, const AlarmOptions& options = {});
    static void Unregister(const std::string& key);
    static void AllUnregister();

private:
    struct State;

    // Loaded on first use.
    static std::vector<Entry>& Entrys();
    static void Init();
    // The new index, or QorviConstants::Fail.
    static int RegisterInternal(const std::string& key, const std::string& title, const std::string& message,
                                engine::DateTime date, const AlarmOptions& options);
    static void UnregisterInternal(int index);
    static std::vector<Entry> GetUnregisterEntrys(int index);
    static int LowestFreeIndex();
    static void Store();
};

}  // namespace platform
