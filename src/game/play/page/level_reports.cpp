/*
 * Passes the start, win, bonus time and fail of a level on to the features that keep count of
 * them. Each line goes through Tell, which gives the feature a guard and a batch of preferences of
 * its own. The functions for a clear, a win and a fail open a batch around all their lines as
 * well, so the changes that succeed are stored together. A win takes in ClearThisLevel, then pays
 * the coins and informs the events. JoinEvents stands apart: it links two events to the board's
 * counter before play begins.
 */
#include "game/play/page/level_reports.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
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

#include <functional>

namespace game {

namespace {

// What one feature makes of the level. When it fails, only its own changes are taken back.
void Tell(const char* feature, const std::function<void()>& line) {
    foundation::Guard(feature, [&] {
        const engine::Preferences::Batch itsChanges;
        line();
    });
}

void PayClearReward(int clearReward) {
    // The bar counts them when they fly to it, at home.
    const RewardInfo coins = RewardInfo::Coin(clearReward);
    // Has to come before GiveReward, or the bar could jump to the new sum before the coins have
    // flown to it.
    CoinStatus::DisableAutoUpdate();
    RewardManager::GiveReward(TillwardStatus::EARN, coins, TillwardWhere::MainScene);
    IapRewardPopup::AddCoinRewardCache(coins);
}

}  // namespace

void LevelReports::JoinEvents(const PlayPageParam& param, CustomPlayGameController& controller) {
    if (param.isSolver) return;
    VuzezAriroManager& treats = VuzezAriroManager::Instance();
    // A seed of 0 or more makes the draws repeatable; a negative one leaves the generator to its
    // default.
    treats.SetRandom(param.seed < 0 ? engine::Random() : engine::Random(param.seed));
    controller.EventCounter().Join({&treats, &ZazoviZarerManager::Instance()});
}

void LevelReports::ReportStart(int levelIndex) {
    Tell("SendEnterLevel", [&] { ConnectionStepLogHelper::SendEnterLevel(levelIndex); });
    Tell("Continues", [&] { ContinueHelper::OnStartGame(levelIndex); });
    Tell("CollectEvents", [] { CollectEventController::ProcessEventsOnStart(); });
}

void LevelReports::ClearThisLevel(int levelIndex) {
    // Encloses the batches that Tell opens for the lines below. When ReportWin calls this
    // function, this batch in turn lies inside that of the win.
    const engine::Preferences::Batch oneWrite;
    Tell("Progress", [&] { PlayerInfo::ClearThisLevel(levelIndex); });
    Tell("FailCount", [&] { FailCount::Reset(levelIndex); });
    Tell("Continues", [] { ContinueHelper::OnClearThisLevel(); });
    // Stands after the lines that change the progress and the counts, so that the upload can take
    // in their changes.
    Tell("UploadPlayData", [] { DataSyncHelper::UploadPlayData(); });
    Tell("Achievements", [] { GameCenterAchievementReporter::ReportLevelClear(); });
    // Indexes count from 0 and the leaderboard gets level numbers from 1, so one step leads to the
    // number and another to the next level: clearing index 9, which is level 10, uploads 11.
    const int nextLevel = levelIndex + 2;
    Tell("Leaderboard", [&] { LeaderboardDataHelper::UploadPlayerData(nextLevel, nextLevel); });
}

void LevelReports::ReportWin(const PlayPageParam& param, CustomPlayGameController& controller) {
    const engine::Preferences::Batch oneWrite;
    // Worked out once, before anything is reported, so that the coins paid and the sum added to
    // the piggy bank are the same.
    const int clearReward = controller.CalculateFullClearReward();
    ClearThisLevel(controller.LevelIndex());
    Tell("StarCount", [&] { StarCount::Note(controller.LevelIndex(), controller); });
    Tell("PayClearReward", [&] { PayClearReward(clearReward); });
    Tell("LevelClearAnim", [&] {
        // The question is about the level after the one just won. After index 4 it asks about
        // index 5, and if that one keeps the player in the play scene, no animation is reserved.
        LevelInformer::ReserveLevelClearAnim(
            !LevelInformer::IsLevelToStayPlayScene(controller.LevelIndex() + 1));
    });
    // The task is handed to the application's scope and not waited for here, so it does not depend
    // on the play page staying open. The guard and the batch of Tell cover only what happens
    // before Run returns.
    Tell("DazeziDeda", [] { foundation::ApplicationScope().Run(DazeziDedaHelper::Instance().ClearLevel()); });
    Tell("PiggyBank", [&] { PiggyBankManager::Instance().AddCoin(clearReward); });
    Tell("DevadOvizu", [] { DevadOvizuHelper::OnLevelClear(); });
    Tell("CollectEvents", [&] {
        CollectEventController::ProcessEventsOnWin(param,
                                                   LogHelper::GetStageName(param.levelIndex, controller));
    });
    Tell("PicnicBasket", [] { PicnicBasketManager::Instance().Increase(); });
    Tell("PremiumPass", [] { PremiumPassHelper::OnLevelClear(); });
}

void LevelReports::ReportBonusTime(const CustomPlayGameController& controller) {
    // Repeats the note that ReportWin made, since the score has grown since then. Coins and events
    // are left alone, because telling them again would count the same win twice.
    Tell("StarCount", [&] { StarCount::Note(controller.LevelIndex(), controller); });
}

void LevelReports::ReportFail() {
    const engine::Preferences::Batch oneWrite;
    Tell("FailCount", [] { PlayerInfo::FailThisLevel(); });
    // Set to false outright, so that an animation reserved by an earlier win is not left waiting
    // after a fail.
    Tell("LevelClearAnim", [] { LevelInformer::ReserveLevelClearAnim(false); });
    Tell("DazeziDeda", [] { DazeziDedaHelper::Instance().IconAnimProgress().ReserveAnimIcon(false); });
    Tell("DevadOvizu", [] { DevadOvizuHelper::OnLevelFail(); });
    Tell("CollectEvents", [] { CollectEventController::ProcessEventsOnLose(); });
    Tell("HardLevelBundle", [] { BundleItemManager::HardLevel().SetFail(); });
    Tell("SuperHardLevelBundle", [] { BundleItemManager::SuperHardLevel().SetFail(); });
    // The counterpart of Increase in ReportWin: a single fail ends the streak of wins.
    Tell("PicnicBasket", [] { PicnicBasketManager::Instance().Reset(); });
}

}  // namespace game
