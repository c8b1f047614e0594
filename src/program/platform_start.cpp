/*
 * Sets up the log, the SDK wrappers and the platform's modules in one fixed sequence, then holds
 * its caller by running frames until the platform's asynchronous start is done. The small SetUp
 * functions mostly hand implementations to static holders, so that code running later finds them
 * in place. StartPlatform calls them in order and returns nothing: what it leaves behind lives in
 * those holders and in singletons. Before its frame loop stand the registrations, and after it the
 * steps that wait for the finished start.
 */
#include "program/platform_start.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"
#include "game/meta/economy/economy_start.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/popups/settings/account_remover.h"
#include "platform/account/ostrane_helper.h"
#include "platform/account/sealed_prefs.h"
#include "platform/age/controllers.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/common_db/common_db_helper.h"
#include "platform/configuration/application_util.h"
#include "platform/content/firebase_database.h"
#include "platform/content/firebase_storage.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/core/publisher_transfer.h"
#include "platform/crash/crashlytics_initializer.h"
#include "platform/diagnostics/debugger_initializer.h"
#include "platform/help/help.h"
#include "platform/http/service_address.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/player_record/pivrel_helper.h"
#include "platform/profile/profile.h"
#include "platform/remote_config/tarnix_remote_config.h"
#include "platform/tasks/task_runner.h"
#include "platform/ump/ad_mob_ump_consent.h"
#include "platform/ump/facebook_initializer.h"
#include "platform/ump/us_opt_out_logger.h"
#include "platform/update/google_play_store_version_getter.h"
#include "platform/update/google_system_update_popup_handler.h"
#include "platform/update/qorvi_server_version_suggestions_getter.h"
#include "program/account_start.h"
#include "program/analytics_start.h"
#include "program/ranking_start.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "ui/lock/platform_locks.h"

namespace program {
namespace {

using foundation::QorviLogger;

// The player's level turns the console off. What the engine complains of, such as a failed save, gets through
// all the same, and testers and scripts also keep the loggers' warnings.
class Complaints : public foundation::Singleton<Complaints> {
public:
    // Warnings and errors are exempt from the console's level for as long as this singleton lives.
    // The destructor withdraws that, so the exemption doesn't pass to a later start in the same
    // process.
    Complaints() { LetThrough(true); }
    ~Complaints() { LetThrough(false); }

    // Sets the level at once and again each time the profile reports a completed user level, as
    // that event can change the levels. The subscription is kept in a member to last as long as
    // the singleton.
    void KeepThoseOfLoggers() {
        LowerLevels();
        levelChange = platform::Profile::OnCompleteSetUserLv().Add(LowerLevels);
    }

private:
    static void LetThrough(bool shown) {
        engine::Console::SetAlwaysShown(engine::ConsoleEntry::Warning, shown);
        engine::Console::SetAlwaysShown(engine::ConsoleEntry::Error, shown);
    }
    static void LowerLevels() {
        // With the local log on, the levels stay as they are; setting Warning here could hide the
        // very messages that showsLog asks for.
        if (QorviLogger::EnableLocalLog()) return;
        QorviLogger::SetCurrentLogLevel(foundation::LogLevel::Warning);
        foundation::Debugger::SetCurrentLogLevel(foundation::LogLevel::Warning);
    }

    engine::Subscription levelChange;
};

void SetUpLog(const Options& options) {
    // Fetched first and on every path, though it is used by name only in the last line: making the
    // instance is what lets the engine's warnings and errors through.
    Complaints& complaints = Complaints::Instance();
    QorviLogger::SetEnableLocalLog(false);
    // Has to follow the line above, which switches the local log off.
    if (options.showsLog) platform::Profile::KeepLocalLogOn();
    platform::DebuggerInitializer::Install();
    // A player's build that nothing drives is the one case left out. The same build under a script
    // keeps the loggers' warnings, as does every other kind of build.
    if (options.isDriven || options.kind != engine::BuildKind::Player) complaints.KeepThoseOfLoggers();
}

void SetUpCriticalLog() {
    const engine::DeviceFacts& phone = engine::Device::Facts();
    // Every platform but iOS is reported as ANDROID, a desktop included. The last field receives
    // the function itself and not a value, so a preference is looked up when the light asks for it
    // and not during this call.
    foundation::TallyfernLight::SetFacts({.url = platform::ServiceUrl("eventlog"),
                                          .applicationId = phone.applicationId,
                                          .version = phone.version,
                                          .platform = platform::ApplicationUtil::IsIOS() ? "IOS" : "ANDROID",
                                          .operatingSystem = phone.operatingSystem,
                                          .deviceModel = phone.model,
                                          .advertisingId = phone.advertisingId,
                                          .openPreference = platform::SealedPrefs::Peek});
}

void SetUpBundles() {
    using resources::AssetBundleHelper;
    // These two replace the dummies that the bundle state begins with. InitializeOffline needs
    // neither: it reads the shipped catalog now, so that the first request for a bundle finds it
    // loaded.
    AssetBundleHelper::SetStorage(std::make_shared<platform::FirebaseStorage>());
    AssetBundleHelper::SetDatabase(std::make_shared<platform::FirebaseDatabase>());
    AssetBundleHelper::InitializeOffline();
}

void SetUpStoreUpdate() {
    using namespace platform;
    StoreUpdateChecker::SetStoreVersionGetter(std::make_shared<GooglePlayStoreVersionGetter>());
    StoreUpdateChecker::SetVersionSuggestionsGetter(std::make_shared<QorviServerVersionSuggestionsGetter>());
    StoreUpdateChecker::SetSystemUpdatePopupHandler(std::make_shared<GoogleSystemUpdatePopupHandler>());
}

void SetUpMobileSdk(const Options& options) {
    using platform::FirebaseInitializer;
    // Written before the initializer runs, so that the key already stands whenever it is read. A
    // driven game that does want the first prompts leaves the key alone.
    if (options.isDriven && !options.showsFirstPrompts)
        engine::Preferences::Current().SetInt(FirebaseInitializer::checkedPermissionKey, 1);
    FirebaseInitializer::BeforeSceneLoad();
}

void SetUpCloudSave() {
    // The locks are in place before the two helpers start, so that a helper asking for the current
    // locks gets the game's own.
    platform::InputLocks::SetCurrent(std::make_unique<ui::PlatformLocks>());
    platform::imprinta::ImprintaHelper::Init();
    platform::pivrel::PivrelHelper::AfterAssembliesLoaded();
}

void SetUpPrivacy() {
    using namespace platform;
    // The consent's implementation is named first, before the steps below could ask UmpHelper for
    // it.
    UmpHelper::SetUmpConsent(std::make_shared<AdMobUmpConsent>());
    AdMobUmpConsent::Load();
    FacebookInitializer::BeforeSceneLoad();
    age_signals::Controllers::AutoStart();
    UsOptOutLogger::AfterSceneLoad();
}

}  // namespace

// The two deletion checks come before everything else, the log included, so that no module below
// starts on an account's data before they have run. The order of the remaining steps is part of
// the contract too; move one only after looking at what it registers and who reads that.
void StartPlatform(const Options& options) {
    game::AccountRemover::CheckAccountDeletion();
    platform::OstraneHelper::CheckAccountDeletion();
    SetUpLog(options);
    SetUpCriticalLog();
    SetUpBundles();
    SetUpStoreUpdate();
    SetUpMobileSdk(options);
    platform::CrashlyticsInitializer::InitCrashlytics();
    platform::Help::BeforeSceneLoad();
    SetUpAccount();
    SetUpCloudSave();
    platform::common_db::CommonDBHelper::AfterAssembliesLoaded();
    SetUpRankings();
    // Without the runner, work that other threads hand over would wait.
    platform::TaskRunner::Instance();
    platform::PublisherTransfer::Init();
    SetUpPrivacy();
    SetUpAnalytics(options);
    platform::ApplicationEventHelper::Initialize();
    platform::Module::AddModuleContext(std::make_shared<platform::PlatformContext>());
    // The economy starts in two halves around the frames below: this one before the platform's
    // start, AfterPlatform once it is done.
    game::EconomyStart::BeforePlatform();

    // The task moves on only while frames run, so the loop drives them here instead of leaving
    // that to the program's own loop. The caller is held for as long as the start takes.
    const engine::Task<> starting = platform::Platform::InitAsync();
    while (!starting.IsDone())
        engine::FrameLoop::Current().RunFrame();
    ResumeAnalytics();
    game::EconomyStart::AfterPlatform();
    game::MetaManager::Instance().Init();
    // Not earlier: its alerts would pause the frames that the start above waits for.
    platform::OstraneHelper::Init();
    // Handed to the application's scope and not awaited, so StartPlatform returns before the
    // fetched configuration is sure to be active.
    foundation::ApplicationScope().Run(
        platform::remote_config::TarnixRemoteConfig::GetInstance().FetchAndActivateAsync());
}

}  // namespace program
