#pragma once

#include "platform/analytics/analytics_type.h"
#include "platform/analytics/event_parameters.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {

// On iOS, sending while the application quits can crash it. Such events wait in the preferences for the next
// start. Main thread only, but for CanOccurCrash.
class BackupHandler {
public:
    static constexpr const char* BACKUP_LOGS_OBJECT_KEY = "QorviPlatform_BackupLogs_Objects";
    static constexpr const char* OLD_BACKUP_LOGS_ARRAY_KEY = "QorviPlatform_BackupLogs_Array";
    static constexpr const char* OLD_BACKUP_LOGS_DICT_KEY = "QorviPlatform_BackupLogs_Dict";

    struct LogEventBackup {
        std::string eventName;
        ANALYTICS_TYPE analyticsType = ANALYTICS_TYPE::NONE;
        std::optional<EventParameters::Data> eventParamData;

        void Setup(const std::string& name, ANALYTICS_TYPE type, const EventParameters& parameters);
        void Send() const;
        void Fields(engine::JsonFields& fields);
    };

    // Before ApplicationEventHelper::Initialize, so that it hears of the quit before those who log it.
    static void BindEvents();
    static bool WantsToQuit();
    static bool CanOccurCrash();

    static void BackupLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               const EventParameters& parameters);
    static void BackupAllLogEvent();
    // Nothing when none is stored, or a damaged one, which is logged.
    static std::optional<std::vector<LogEventBackup>> LoadBackupLogs();
    // Logs what the last run has left, once.
    static void AfterSceneLoad();
    static void Clear();
};

}  // namespace platform
