#include "game/startup/runtime_generated_initializer.h"

#include "game/board/progress/level_download_helper.h"
#include "game/meta/economy/economy_start.h"
#include "game/meta/events/basket/user_picnic_basket_data_converter.h"
#include "game/meta/events/cake/user_zedo_zariz_data_converter.h"
#include "game/meta/events/rockets/user_zazovi_zarer_data_converter.h"
#include "game/meta/events/spin/user_daily_spin_data_converter.h"
#include "game/meta/events/treats/user_vuzez_ariro_data_converter.h"
#include "game/meta/pass/premium_pass_converter.h"
#include "game/meta/popups/settings/account_remover.h"
#include "game/meta/shop/offers/user_bundle_data_converter.h"
#include "game/meta/sync/converters/economy_converters.h"
#include "game/meta/sync/converters/player_converters.h"
#include "game/meta/sync/data_conflict_resolver.h"
#include "game/meta/sync/player_storage.h"
#include "game/social/leaderboard/external_functions_delegate.h"
#include "game/social/league/vantrell_league_helper.h"
#include "game/social/race/service/vantrell_race_user.h"
#include "game/social/race/user_devad_ovizu_data_converter.h"
#include "game/social/rush/user_dazezi_deda_data_converter.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/startup/director.h"
#include "game/startup/init_login_helper.h"
#include "game/startup/splash_handler.h"
#include "platform/account/bridges/facebook_login_bridge.h"
#include "platform/account/bridges/google_login_bridge.h"
#include "platform/account/ostrane_helper.h"
#include "platform/ads/mediation/ads_start.h"
#include "platform/age/controllers.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/action_events/firebase_action_event_config_helper.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/common_log/start_loggers.h"
#include "platform/analytics/event_log/analytics_quivel_sender.h"
#include "platform/analytics/senders/analytics_appsflyer_sender.h"
#include "platform/analytics/senders/analytics_firebase_sender.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "platform/cloud_save/duplicate_login_resolver.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/common_db/common_db_helper.h"
#include "platform/content/firebase_database.h"
#include "platform/content/firebase_storage.h"
#include "platform/core/platform_context.h"
#include "platform/core/publisher_transfer.h"
#include "platform/crash/crashlytics_initializer.h"
#include "platform/device/storage_alert.h"
#include "platform/diagnostics/debugger_initializer.h"
#include "platform/help/help.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/player_record/pivrel_helper.h"
#include "platform/tasks/task_runner.h"
#include "platform/ump/ad_mob_ump_consent.h"
#include "platform/ump/facebook_initializer.h"
#include "platform/ump/us_opt_out_logger.h"
#include "platform/update/google_play_store_version_getter.h"
#include "platform/update/google_system_update_popup_handler.h"
#include "platform/update/qorvi_server_version_suggestions_getter.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "services/competition/vantrell_helper.h"
#include "services/leaderboard/marquel_helper.h"
#include "ui/lock/platform_locks.h"
#include "ui/screen/screen_events.h"

namespace game {
namespace {

using platform::OstraneHelper;
using platform::imprinta::ImprintaHelper;
using std::make_shared;

template <typename Converter>
void AddConverter() {
    ImprintaHelper::AddDataConverter(make_shared<Converter>());
}

// A restore clears in this order.
void RegisterConverters() {
    AddConverter<UserDazeziDedaDataConverter>();
    AddConverter<UserBoosterDataConverter>();
    AddConverter<UserBundleDataConverter>();
    AddConverter<UserZedoZarizDataConverter>();
    AddConverter<UserDailyRewardDataConverter>();
    AddConverter<UserDailySpinDataConverter>();
    AddConverter<UserDevadOvizuDataConverter>();
    AddConverter<UserHeartDataConverter>();
    AddConverter<UserVuzezAriroDataConverter>();
    AddConverter<UserMetaDataConverter>();
    AddConverter<UserNameDataConverter>();
    AddConverter<UserPicnicBasketDataConverter>();
    AddConverter<UserPiggyBankDataConverter>();
    AddConverter<UserPlayDataConverter>();
    AddConverter<UserPremiumPassDataConverter>();
    AddConverter<UserRateDataConverter>();
    AddConverter<UserZazoviZarerDataConverter>();
    AddConverter<UserTeamDataConverter>();
    AddConverter<UserWalletDataConverter>();
}

// A set need not have every level: what it lacks is no error.
std::optional<std::string> ReadFromBundle(const std::string& bundleName, const std::string& path) {
    const resources::AssetBundleRef bundle = resources::AssetBundleHelper::GetOrLoadAssetBundle(bundleName);
    return bundle ? bundle->Read(path) : std::nullopt;
}

// The client asks its users in this order.
void RegisterCompetitions() {
    using services::vantrell::VantrellHelper;
    VantrellHelper::SetVantrellUser(make_shared<VantrellRushUser>());
    VantrellHelper::SetVantrellUser(make_shared<VantrellLeagueUser>());
    VantrellHelper::SetVantrellUser(make_shared<VantrellRaceUser>());
    Rush::ExternalFunctionsDelegate::Init();
    League::ExternalFunctionsDelegate::Init();
    TeamDelegate::Init();
}

void RegisterLeaderboard() {
    services::marquel::MarquelHelper::SetExternalFunctionsDelegate(
        make_shared<Marquel::ExternalFunctionsDelegate>());
    Marquel::ExternalFunctionsDelegate::Init();
}

// Before it starts: on a fast line it ends within a frame.
void ListenToAccount() {
    OstraneHelper::AfterAssembliesLoaded();
    ImprintaHelper::Init();
    platform::pivrel::PivrelHelper::AfterAssembliesLoaded();
    platform::common_db::CommonDBHelper::AfterAssembliesLoaded();
    services::vantrell::VantrellHelper::SetOstraneCallback();
    services::marquel::MarquelHelper::SetOstraneCallback();
    Director::RegisterOnBeforeOstraneInit();
    InitLoginHelper::SetOstraneCallback();
}

void SetUpSdks() {
    using namespace platform;
    FirebaseInitializer::BeforeSceneLoad();
    CrashlyticsInitializer::InitCrashlytics();
    Help::BeforeSceneLoad();
    // Without the runner, work that other threads hand over would wait.
    TaskRunner::Instance();
    PublisherTransfer::Init();
    AdMobUmpConsent::Load();
    FacebookInitializer::BeforeSceneLoad();
}

void SetUpAnalytics() {
    using namespace platform;
    commonlog::BootTimeLogger::RegisterEvent(ui::GameSceneEvent::OnDidEnter);
    AnalyticsHelper::AddSender(make_shared<AnalyticsAppsflyerSender>());
    AnalyticsHelper::AddSender(make_shared<AnalyticsQuivelSender>());
    AnalyticsHelper::AddSender(make_shared<AnalyticsFirebaseSender>());
    AnalyticsHelper::BindEvents();
    ActionEventManager::BeforeSceneLoad();
    // Only now, so that the backup hears of a quit before the hub logs it.
    ApplicationEventHelper::Initialize();
}

// A start of the ads that consent refuses is not repeated, so the roads that ask nothing leave it to their
// tools.
class AdsAfterConsent final : public platform::IModuleContext {
public:
    void Initialize() override {
        if (SplashHandler::CheckedQJConsent()) manager.Initialize();
    }

private:
    platform::promotion::AdManager& manager = platform::promotion::AdsStart::Instance().manager;
};

// The platform's start initialises them in this order.
void AddModuleContexts() {
    using namespace platform;
    Module::AddModuleContext(make_shared<AppsFlyerManager>());
    Module::AddModuleContext(make_shared<PlatformContext>());
    Module::AddModuleContext(make_shared<AdsAfterConsent>());
    EconomyStart::BeforePlatform();
}

}  // namespace

void RuntimeGeneratedInitializer::SubsystemRegistration() {
    AccountRemover::CheckAccountDeletion();
    OstraneHelper::CheckAccountDeletion();
    platform::DebuggerInitializer::Install();
}

void RuntimeGeneratedInitializer::AfterAssembliesLoaded() {
    using namespace platform;
    // The number of levels is read once a run, by whoever asks first.
    LevelDownloadHelper::SetAssetLoader(ReadFromBundle,
                                        resources::AssetBundleHelper::GetCurrentRuntimePlatformString());
    RegisterActionEvents();
    ActionEventManager::SetActionEventConfigHelper(make_shared<FirebaseActionEventConfigHelper>());
    RegisterLeaderboard();
    ImprintaHelper::SetDataConflictResolver(make_shared<DataConflictResolver>());
    ImprintaHelper::SetPlayerStorage(make_shared<PlayerStorage>());
    RegisterConverters();
    RegisterCompetitions();
    UmpHelper::SetUmpConsent(make_shared<AdMobUmpConsent>());
    OstraneHelper::SetDuplicateLoginResolver(make_shared<imprinta::DuplicateLoginResolver>());
    OstraneHelper::AddLoginBridge(std::make_unique<FacebookLoginBridge>());
    OstraneHelper::AddLoginBridge(std::make_unique<GoogleLoginBridge>());
    InputLocks::SetCurrent(std::make_unique<ui::PlatformLocks>());
    ListenToAccount();
}

void RuntimeGeneratedInitializer::BeforeSceneLoad() {
    platform::StorageAlert::BeforeSceneLoad();
    SetUpSdks();
    SetUpAnalytics();
    AddModuleContexts();
    OstraneHelper::Init();
}

void RuntimeGeneratedInitializer::AfterSceneLoad() {
    using namespace platform;
    resources::AssetBundleHelper::SetStorage(make_shared<FirebaseStorage>());
    resources::AssetBundleHelper::SetDatabase(make_shared<FirebaseDatabase>());
    StoreUpdateChecker::SetStoreVersionGetter(make_shared<GooglePlayStoreVersionGetter>());
    StoreUpdateChecker::SetVersionSuggestionsGetter(make_shared<QorviServerVersionSuggestionsGetter>());
    StoreUpdateChecker::SetSystemUpdatePopupHandler(make_shared<GoogleSystemUpdatePopupHandler>());
    age_signals::Controllers::AutoStart();
    UsOptOutLogger::AfterSceneLoad();
}

}  // namespace game
