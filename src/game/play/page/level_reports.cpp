#include "game/play/page/level_reports.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/connection_step_log_helper.h"
#include "game/meta/economy/analytics/game_center_achievement_reporter.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/play/continues/continue_helper.h"
#include "game/play/play_page_param.h"
#include "game/social/leaderboard/leaderboard_data_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "game/ui/status/coin_status.h"

namespace game {

void LevelReports::JoinEvents(const PlayPageParam& param, CustomPlayGameController& controller) {
    if (param.isSolver) return;
    VuzezAriroManager& treats = VuzezAriroManager::Instance();
    treats.SetRandom(param.seed < 0 ? engine::Random() : engine::Random(param.seed));
    controller.EventCounter().Join({&treats, &ZazoviZarerManager::Instance()});
}

void LevelReports::ReportStart(int levelIndex) {
    ConnectionStepLogHelper::SendEnterLevel(levelIndex);
    ContinueHelper::OnStartGame(levelIndex);
    CollectEventController::ProcessEventsOnStart();
}

void LevelReports::ClearThisLevel(int levelIndex) {
    const engine::Preferences::Batch oneWrite;
    PlayerInfo::ClearThisLevel(levelIndex);
    FailCount::Reset(levelIndex);
    ContinueHelper::OnClearThisLevel();
    DataSyncHelper::UploadPlayData();
    GameCenterAchievementReporter::ReportLevelClear();
    const int nextLevel = levelIndex + 2;
    LeaderboardDataHelper::UploadPlayerData(nextLevel, nextLevel);
}

static void PayClearReward(int clearReward) {
    // The bar counts them when they fly to it, at home.
    const RewardInfo coins = RewardInfo::Coin(clearReward);
    CoinStatus::DisableAutoUpdate();
    RewardManager::GiveReward(TillwardStatus::EARN, coins, TillwardWhere::MainScene);
    IapRewardPopup::AddCoinRewardCache(coins);
}

void LevelReports::ReportWin(const PlayPageParam& param, CustomPlayGameController& controller) {
    const engine::Preferences::Batch oneWrite;
    const int clearReward = controller.CalculateFullClearReward();
    ClearThisLevel(controller.LevelIndex());
    PayClearReward(clearReward);
    LevelInformer::ReserveLevelClearAnim(!LevelInformer::IsLevelToStayPlayScene(controller.LevelIndex() + 1));
    foundation::ApplicationScope().Run(DazeziDedaHelper::Instance().ClearLevel());
    PiggyBankManager::Instance().AddCoin(clearReward);
    DevadOvizuHelper::OnLevelClear();
    CollectEventController::ProcessEventsOnWin(param, LogHelper::GetStageName(param.levelIndex, controller));
    PicnicBasketManager::Instance().Increase();
    PremiumPassHelper::OnLevelClear();
}

void LevelReports::ReportFail() {
    const engine::Preferences::Batch oneWrite;
    PlayerInfo::FailThisLevel();
    LevelInformer::ReserveLevelClearAnim(false);
    DazeziDedaHelper::Instance().IconAnimProgress().ReserveAnimIcon(false);
    DevadOvizuHelper::OnLevelFail();
    CollectEventController::ProcessEventsOnLose();
    BundleItemManager::HardLevel().SetFail();
    BundleItemManager::SuperHardLevel().SetFail();
    PicnicBasketManager::Instance().Reset();
}

}  // namespace game
