#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task_scope.h"
#include "platform/configuration/configuration_table.h"
#include "platform/core/application_event_helper.h"
#include "platform/core/module.h"

#include <optional>
#include <string>

namespace platform {

// The platform's own module context: it knows the build's configuration and whether this is the first run,
// keeps the times of installation and last play, and tells a return from the background from other resumes.
class PlatformContext final : public IModuleContext, public IApplicationEventListener, public IOnGUIListener {
public:
    ~PlatformContext() override;

    // None before the start-up has initialised it.
    static PlatformContext* Instance();

    // Loaded on first use. Empty when it can't be loaded; none while its text is no JSON.
    static const platform::ConfigurationTable* ConfigurationTable();
    // In place of the shipped one, for tests and tools.
    static void SetConfigurationTable(platform::ConfigurationTable table);
    // Throws when a field has the wrong type.
    static std::optional<platform::ConfigurationTable> DeserializeConfigurationTable(const std::string& text);
    static platform::StoreType StoreType();
    // The last part of the bundle id.
    static std::string AppID();
    static std::string AppDisplayName();

    // Whether the stored times have been brought from the form of older versions into today's.
    static bool IsCompletedMigration();
    static void SetCompletedMigration(bool completed);

    // These three stay as Initialize found them.
    bool IsFirstRun() const { return isFirstRun; }
    engine::Moment LastPlayedUtc() const { return lastPlayed; }
    engine::Moment InstalledUtc() const { return installed; }

    void Initialize() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void OnGUI() override {}

    // The screen of the system that the game has left for; empty otherwise.
    std::string recoverPoint;
    // For the banner in the log.
    std::string revision, sharedRevision;

private:
    void StartEchoIfWanted();
    void ReadTimes();
    void LogBanner() const;

    bool isFirstRun = false;
    engine::Moment lastPlayed, installed;
    engine::Subscription levelChange;
    engine::TaskScope loops{"the platform context"};
};

}  // namespace platform
