#include "game/startup/director.h"

#include "engine/core/preferences.h"
#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "engine/device/social_sdk.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/extensions/format.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/level_difficulty_helper.h"
#include "game/board/progress/level_download_helper.h"
#include "game/board/setup/automated_run.h"
#include "game/board/setup/define.h"
#include "game/meta/economy/analytics/loading_time_recorder.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/data/data_container.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/timers/timer_datasource.h"
#include "game/ui/widgets/timers/day_change_ticker.h"
#include "platform/account/ostrane_helper.h"
#include "platform/ads/ad_manager.h"
#include "platform/analytics/backup_handler.h"
#include "platform/analytics/common_log/performance_loggers.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "platform/time/server_time.h"
#include "platform/time/utility/timer_manager.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "resources/cache/sprite_cache_helper.h"
#include "resources/pool/pool.h"
#include "services/leaderboard/marquel_helper.h"

#include <stdexcept>

namespace game {
namespace {

using engine::Task;
using foundation::Debugger;
using foundation::Guard;
using platform::Profile;

constexpr int rewardedVideoOnly = 256;

struct DirectorState : foundation::Singleton<DirectorState> {
    bool isInitialized = false;
    engine::Subscription accountStarts, pushTokens, walletChanges, timersPutRight, otherGames;
};

void SetUpDataSetName() {
    DataSetManager::SetPlayer({.deviceId = Profile::VID(),
                               .hasUpdated = Profile::CurrentVersion() != Profile::InstallVersion(),
                               .setPrefix = Profile::SetPrefix});
    const std::string postfix = DataSetManager::GetPostfix();
    Root::SetPostfix(postfix);
    LogHelper::SendCustomLog("set_postfix", {postfix, Profile::VID(), Define::IsIOS()});
}

void NoteFirstPushToken(const std::string&) {
    constexpr const char* key = "first_token_received";
    if (engine::Preferences::Current().HasKey(key)) return;
    engine::Console::Write(engine::ConsoleEntry::Log, "AEO_Events.AGREED_PUSH");
    engine::Preferences::Current().SetString(key, "1");
}

Task<> PlatformInitialize(platform::Progress progress) {
    DirectorState::Instance().pushTokens =
        platform::FirebaseInitializer::OnTokenReceived().Add(NoteFirstPushToken);
    co_await platform::Platform::InitAsync(progress);
    platform::BackupHandler::AfterSceneLoad();
    platform::commonlog::PerformanceInfoLogger::Initialize();
    if (services::marquel::MarquelHelper::IsNeedMigration()) LeaderboardDataHelper::UploadCurrentLevel();
}

void StartOrReport(const std::string& name, void (*start)()) {
    try {
        start();
    } catch (const std::exception& error) {
        Debugger::Assert(false, "Fail to Initialize " + name + ": " + engine::NameOf(typeid(error)) + " / " +
                                    error.what());
    }
}

void InitializeFaceBook() {
    if (AutomatedRun::Instance().hasLaunchHandler || Define::IsStandAlone()) return;
    engine::SocialSdk& sdk = engine::SocialSdk::Required();
    if (sdk.IsInitialized()) return sdk.ActivateApp();
    sdk.Init([] { StartOrReport("Facebook", [] { engine::SocialSdk::Required().ActivateApp(); }); });
}

void InitializeAdManager() {
    if (auto* const ads = platform::promotion::AdManager::Instance()) ads->Run(rewardedVideoOnly);
}

void SendDefaultWalletLog() {
    if (!platform::PlatformContext::Instance()->IsFirstRun()) return;
    Debugger::Verbose("Director.SendDefaultWalletLog");
    for (const char* const item : {ItemId::Coin, ItemId::Heart})
        LogHelper::SendEarnLog(item, Wallet::GetItemCount(item), "initial");
}

void InitRelatedToWallet() {
    Guard("LogHelper.Initialize", LogHelper::Initialize);
    Guard("Director.SendDefaultWalletLog", SendDefaultWalletLog);
    Director::SetWalletChangeCallback();
    BoosterData::SetWalletCallback();
    DirectorState::Instance().timersPutRight =
        platform::utility::TimerManager::OnPutRight().Add(DataSyncHelper::UploadHeartData);
}

Task<> InitializeFirstHalf(platform::Progress progress) {
    LoadingTimeRecorder::StartRecord("Director.Initialize");
    Guard("Director.SetUpDataSetName", SetUpDataSetName);
    co_await foundation::GuardStep("Director.PlatformInitialize",
                                   [progress] { return PlatformInitialize(progress); });
    co_await engine::NextFrame();
    engine::Console::Write(
        engine::ConsoleEntry::Log,
        foundation::Format("Define.IsTesting {0} : IsEnableCheat {1} : UserLevel {2} : Deploy {3}",
                           Define::IsTesting(), Profile::IsEnableCheat(), Profile::UserLv(),
                           Define::IsDeploy()));
    if (Define::IsTesting()) platform::ServerTime::Instance().SetIsCheater(true);
    StartOrReport("Facebook", InitializeFaceBook);
    StartOrReport("AdManager", InitializeAdManager);
    // The platform's start has loaded both, or nothing ever will.
    if (!Wallet::IsValid())
        throw std::runtime_error("The catalogue of items or the wallet could not be loaded.");
    InitRelatedToWallet();
    LoadingTimeRecorder::EndRecord("Director.Initialize");
}

}  // namespace

bool Director::IsDirectorInitialized() {
    return DirectorState::Instance().isInitialized;
}

bool Director::IsNetworkOK() {
    return engine::Device::IsReachable();
}

void Director::RegisterOnBeforeOstraneInit() {
    DirectorState::Instance().accountStarts = platform::OstraneHelper::OnBeforeInit().Add([] {
        Debugger::Verbose("Director.RegisterOnBeforeOstraneInit()");
        platform::imprinta::ImprintaHelper::SetTargetKey(
            {{SyncKeys::PlayDataKey, {"highestClearedLevelIndex"}},
             {SyncKeys::WalletDataKey, {"CoinCount"}}});
    });
}

void Director::SetWalletChangeCallback() {
    DirectorState::Instance().walletChanges =
        Wallet::ItemChangedCallback().Add([](const InventoryItem&, int, ItemCount) {
            Debugger::Verbose("Director.OnWalletChange");
            DataSyncHelper::UploadWalletData();
        });
}

Task<> Director::InitializeAtSplashScene(platform::Progress progress) {
    if (IsDirectorInitialized()) co_return;
    co_await InitializeFirstHalf(progress);
    DirectorState::Instance().isInitialized = true;
}

Task<> Director::InitModulesAsync() {
    LoadingTimeRecorder::StartRecord("Director.InitModulesAsync");
    platform::TimerManager::Instance().Initialize(std::make_unique<TimerDatasource>());
    co_await foundation::GuardStep("ResourcesCacheHelper.InitializeAsync",
                                   [] { return resources::ResourcesCacheHelper::InitializeAsync(); });
    Guard("Director.InitializeStoreData", StoreData::Initialize);
    PremiumPassHelper::Initialize();
    DevadOvizuHelper::Initialize();
    Guard("CollectEventController.InitEventList", CollectEventController::InitEventList);
    Guard("PicnicBasketManager.Init", [] { PicnicBasketManager::Instance().Init(); });
    Guard("MetaManager.Init", [] { MetaManager::Instance().Init(); });
    Guard("ImprintaHelper.ReadAnewAfterUpdate", platform::imprinta::ImprintaHelper::ReadAnewAfterUpdate);
    Guard("OwedRewards.GiveAtStart", OwedRewards::GiveAtStart);
    DirectorState::Instance().otherGames =
        DataSyncHelper::OnServerSelectedCallback().Add(OwedRewards::GiveAllAtHome);
    RegulatEventInvoker::Worker::Instance().Begin();
    co_await engine::Delay(0.1);
    LoadingTimeRecorder::EndRecord("Director.InitModulesAsync");
}

Task<> Director::InitializeAtMainScene() {
    co_await InitializeAtSplashScene();
    co_await InitModulesAsync();
}

void Director::LoadLevelData() {
    Guard("AssetBundleHelper.InitializeOffline", resources::AssetBundleHelper::InitializeOffline);
    Guard("LevelDifficultyHelper.LoadAllLevelsDifficulty",
          [] { LevelDifficultyHelper::Instance().LoadAllLevelsDifficulty(); });
    Guard("LevelDownloadHelper.LoadLevelInfo", LevelDownloadHelper::LoadLevelInfo);
}

Task<> Director::WarmUpPoolAsync() {
    for (const auto& [itemName, count] : std::vector(resources::Pool::GetWarmUpInfosFromSetting())) {
        Guard("Pool.WarmUpItem", [&] { resources::Pool::WarmUpItem(itemName, count); });
        co_await engine::NextFrame();
    }
}

void Director::Init() {
    logFileUploader = &Object().Add<LogFileUploader>();
}

}  // namespace game
