/*
 * Puts events aside while the application quits and sends them at the next start. Each one joins a
 * list in memory, which is then written to the preferences as JSON. AfterSceneLoad reads that text
 * back, deletes it and passes the events to AnalyticsHelper. BindEvents has to come before the
 * quit, since its handler leads to the flag that CanOccurCrash reads.
 */
#include "platform/analytics/backup_handler.h"

#include "engine/core/application.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/core/module_guard.h"

#include <atomic>

namespace platform {
namespace {

using engine::Preferences;
using foundation::QorviLogger;

// The flag is atomic because CanOccurCrash may be asked from other threads. The list has no lock
// and belongs to the main thread.
struct BackupState : foundation::Singleton<BackupState> {
    std::vector<BackupHandler::LogEventBackup> backupLogs;
    std::atomic<bool> isApplicationQuitting = false;
    engine::Subscription quitting;
};

// Also removes the two old keys, which LoadBackupLogs doesn't read.
void DeleteStoredBackup() {
    for (const char* key : {BackupHandler::OLD_BACKUP_LOGS_ARRAY_KEY, BackupHandler::OLD_BACKUP_LOGS_DICT_KEY,
                            BackupHandler::BACKUP_LOGS_OBJECT_KEY})
        Preferences::Current().DeleteKey(key);
}

}  // namespace

void BackupHandler::LogEventBackup::Setup(const std::string& name, ANALYTICS_TYPE type,
                                          const EventParameters& parameters) {
    eventName = name;
    analyticsType = type;
    eventParamData = parameters.GetData();
}

void BackupHandler::LogEventBackup::Send() const {
    // An entry without parameter data sends nothing.
    if (eventParamData) AnalyticsHelper::LogEvent(eventName, analyticsType, EventParameters(*eventParamData));
}

void BackupHandler::LogEventBackup::Fields(engine::JsonFields& fields) {
    fields("eventName", eventName);
    fields("analyticsType", analyticsType);
    fields("eventParamData", eventParamData);
}

void BackupHandler::BindEvents() {
    BackupState::Instance().quitting = engine::Application::OnQuit([](bool& ends) {
        // When an earlier handler has refused the quit, the flag must stay unset, for nothing here
        // would clear it again.
        if (ends) ends = WantsToQuit();
    });
}

bool BackupHandler::WantsToQuit() {
    QorviLogger::Log("-------- AnalyticsManager :: WantsToQuit");
    BackupState::Instance().isApplicationQuitting = true;
    return true;
}

bool BackupHandler::CanOccurCrash() {
    return BackupState::Instance().isApplicationQuitting && ApplicationUtil::IsRuntimeIOS();
}

void BackupHandler::BackupLogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                                   const EventParameters& parameters) {
    BackupState::Instance().backupLogs.emplace_back().Setup(eventName, analyticsType, parameters);
    // Writes the whole list under one key each time: the third event replaces a text of two
    // entries with one of three.
    BackupAllLogEvent();
}

void BackupHandler::BackupAllLogEvent() {
    try {
        Preferences::Current().SetString(BACKUP_LOGS_OBJECT_KEY,
                                         engine::ToJsonText(BackupState::Instance().backupLogs));
    } catch (const std::exception& error) {
        foundation::Assertion::Check(false,
                                     foundation::Format("BackupAllLogEventArray Failed {0}", error.what()));
    }
}

std::optional<std::vector<BackupHandler::LogEventBackup>> BackupHandler::LoadBackupLogs() {
    const Preferences& preferences = Preferences::Current();
    if (!preferences.HasKey(BACKUP_LOGS_OBJECT_KEY)) {
        QorviLogger::Log("BackupLogs not found");
        return std::nullopt;
    }
    try {
        return engine::FromJsonText<std::vector<LogEventBackup>>(
            preferences.GetString(BACKUP_LOGS_OBJECT_KEY));
    } catch (const engine::JsonError& error) {
        foundation::Assertion::Check(false, foundation::Format("LoadBackupLogs Failed {0}", error.what()));
        return std::nullopt;
    }
}

// The order matters: read, delete, save, then send. The stored text is deleted even if it couldn't
// be read, so a damaged one isn't tried at each start.
void BackupHandler::AfterSceneLoad() {
    ModuleGuard("BackupHandler.AfterSceneLoad", [] {
        const auto loadedBackupLogs = LoadBackupLogs();
        DeleteStoredBackup();
        // Or a kill would have them sent once more.
        Preferences::Current().Save();
        if (!loadedBackupLogs) return;
        for (const LogEventBackup& backup : *loadedBackupLogs)
            backup.Send();
    });
}

// Both places must be emptied. Entries left in memory would be stored again by the next
// BackupLogEvent.
void BackupHandler::Clear() {
    DeleteStoredBackup();
    BackupState::Instance().backupLogs.clear();
}

}  // namespace platform
