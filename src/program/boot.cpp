#include "program/boot.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/quiet_log.h"
#include "engine/device/desktop/desktop_phone.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"
#include "game/startup/runtime_generated_initializer.h"
#include "platform/account/sealed_prefs.h"
#include "platform/configuration/application_util.h"
#include "platform/http/service_address.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"

#include <optional>

namespace program {
namespace {

using foundation::QorviLogger;

// The player's level turns the console off. What the engine complains of, such as a failed save, gets through
// all the same, and testers and scripts also keep the loggers' warnings. For the testers' log tab the plain
// lines are written too, but not shown.
class Complaints : public foundation::Singleton<Complaints> {
public:
    Complaints() { LetThrough(true); }
    ~Complaints() { LetThrough(false); }

    // A level below Warning also creates the QuietLog, before the levels drop, so that the first
    // plain lines already meet it.
    void KeepThoseOfLoggers(foundation::LogLevel lowest) {
        if (lowest < foundation::LogLevel::Warning) plainLines.emplace();
        LowerLevels(lowest);
        // The event of a set player level puts the same lowest level back. The callback holds its
        // own copy of the value, because it runs after this call has returned.
        levelChange = platform::Profile::OnCompleteSetUserLv().Add([lowest] { LowerLevels(lowest); });
    }

private:
    static void LetThrough(bool shown) {
        engine::Console::SetAlwaysShown(engine::ConsoleEntry::Warning, shown);
        engine::Console::SetAlwaysShown(engine::ConsoleEntry::Error, shown);
    }
    static void LowerLevels(foundation::LogLevel lowest) {
        // With the local log on, the levels stay as they are. The question is asked anew at each
        // call, so the answer may change between two level events.
        if (QorviLogger::EnableLocalLog()) return;
        QorviLogger::SetCurrentLogLevel(lowest);
        foundation::Debugger::SetCurrentLogLevel(lowest);
    }

    std::optional<engine::QuietLog> plainLines;
    engine::Subscription levelChange;
};

void SetUpCriticalLog() {
    const engine::DeviceFacts& phone = engine::Device::Facts();
    // SealedPrefs::Peek is handed over as a function and not called here. The platform has two
    // values: whatever IsIOS denies is reported as ANDROID.
    foundation::TallyfernLight::SetFacts({.url = platform::ServiceUrl("eventlog"),
                                          .applicationId = phone.applicationId,
                                          .version = phone.version,
                                          .platform = platform::ApplicationUtil::IsIOS() ? "IOS" : "ANDROID",
                                          .operatingSystem = phone.operatingSystem,
                                          .deviceModel = phone.model,
                                          .advertisingId = phone.advertisingId,
                                          .openPreference = platform::SealedPrefs::Peek});
}

void SetUpStandIns(const Options& options) {
    engine::DesktopPhone& phone = engine::DesktopPhone::Required();
    phone.sdkAnalytics.journal.WriteTo(engine::DataFolder() / "analytics.txt");
    phone.attribution.journal.WriteTo(engine::DataFolder() / "attribution.txt");
    if (!options.campaign.empty()) phone.attribution.SetCampaign(options.campaign);
    // Stores a 1 under the key of the permission check before the later stages run.
    if (options.SkipsFirstPrompts())
        engine::Preferences::Current().SetInt(platform::FirebaseInitializer::checkedPermissionKey, 1);
}

}  // namespace

void Boot(const Options& options) {
    using game::RuntimeGeneratedInitializer;
    // The first use of the instance runs its constructor, which lets warnings and errors through
    // before any stage starts.
    Complaints& complaints = Complaints::Instance();
    QorviLogger::SetEnableLocalLog(false);
    // Nothing above this line may read a preference.
    RuntimeGeneratedInitializer::SubsystemRegistration();
    // Stands before the levels are lowered, because LowerLevels asks whether the local log is on.
    if (options.showsLog) platform::Profile::KeepLocalLogOn();
    // A player's build without a script skips this and gets no subscription. A driven one that
    // keeps no plain lines gets Warning.
    if (options.isDriven || options.kind != engine::BuildKind::Player) {
        complaints.KeepThoseOfLoggers(options.KeepsPlainLines() ? foundation::LogLevel::Verbose
                                                                : foundation::LogLevel::Warning);
    }
    SetUpCriticalLog();
    SetUpStandIns(options);
    RuntimeGeneratedInitializer::AfterAssembliesLoaded();
    RuntimeGeneratedInitializer::BeforeSceneLoad();
    RuntimeGeneratedInitializer::AfterSceneLoad();
}

}  // namespace program
