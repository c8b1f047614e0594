// The course of one rush: from the first win to the reset.

#include "engine/core/preferences.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/rush/dazezi_deda_popups.h"
#include "game/social/rush/vantrell_rush_helper.h"
#include "game/social/team/popups/input_name_popup.h"
#include "game/ui/rewards/reward_chest_data.h"
#include "platform/account/ostrane_helper.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {

using namespace engine;
using platform::OstraneHelper;
using ui::AnyValue;
using ui::PopupManager;

namespace {

constexpr const char* joiningWinKey = "DAZEZI_DEDA_JOINING_WIN";

RewardParam RushReward(std::vector<RewardInfo> rewards) {
    return {std::move(rewards), TillwardWhere::DazeziDeda, RewardParam::Type::EventReward};
}

}  // namespace

DazeziDedaHelper::DazeziDedaHelper()
    : signIns(OstraneHelper::OnCompleteSocialLogin().Add([this](auto, auto) { OnSignIn(); })),
      hasUncountedWin(Preferences::Current().HasKey(joiningWinKey)) {}

// Another account has its own rush. Its marks have come with its records.
void DazeziDedaHelper::OnSignIn() {
    if (!userId || userId == OstraneHelper::UserId()) return;
    userId = OstraneHelper::UserId();
    ForgetRanking();
    foundation::ApplicationScope().Run(RefreshServerCached());
}

Task<> DazeziDedaHelper::RefreshServerCached() {
    currentRanking = co_await VantrellRushHelper::GetTargetRanking();
    userId = OstraneHelper::UserId();
    if (IsSeasonEnd()) {
        // The entry has the rank of the last win, and only the final one says whether there is a reward.
        VantrellRushHelper::ReserveUpdateCache();
        co_await VantrellRushHelper::GetLeaderboardData();
    }
    if (!CanPlay()) co_return;
    DataSyncHelper::UploadDazeziDedaData();
    if (std::exchange(hasUncountedWin, false)) co_await ClearLevel();
}

// -- while it runs

Task<> DazeziDedaHelper::ClearLevel() {
    if (!CanPlay() || !HasEverOpened() || HasCheckedFinishedAndNeedToReset()) co_return;
    if (!HasJoined()) {
        // The win's own write stores it.
        Preferences::Current().SetInt(joiningWinKey, 1);
        if (co_await VantrellRushHelper::Join() != vantrell::JoinResultType::Success)
            co_return Preferences::Current().DeleteKey(joiningWinKey);
        SendJoinLog();
    }
    Preferences::Current().DeleteKey(joiningWinKey);
    // It saves the point before anything is waited for.
    Task<vantrell::SharedLeaderboard> submission = VantrellRushHelper::Submit();
    co_await RefreshServerCached();
    if (co_await submission) iconAnimProgress.ReserveAnimIcon(true);
}

void DazeziDedaHelper::OnShowAlarmPopup() {
    if (HasExposeAlarmPopup()) return;
    SetHasExposeAlarmPopup(true);
    DataSyncHelper::UploadDazeziDedaData();
}

Task<AnyValue> DazeziDedaHelper::ShowRankPopupProcess() {
    const AnyValue answer = co_await PopupManager::ShowAsync(DazeziDedaPopup::Name);
    iconAnimProgress.UpdateCachedRank();
    if (!IsSeasonEnd())
        co_await troupel::InputNamePopup::EnsureName(troupel::InputNamePopup::State::DazeziDeda);
    co_return answer;
}

Task<AnyValue> DazeziDedaHelper::ShowStartRankPopupProcess() {
    co_await PopupManager::ShowAsync(DazeziDedaHeartPopup::Name, RankStartRewardInfo());
    Task<> flight;
    {
        const Preferences::Batch oneWrite;
        SetHasExposeRankStartPopup(true);
        flight = RewardManager::GiveRewardsAndShowAnim(TillwardStatus::EARN, {RankStartRewardInfo()},
                                                       TillwardWhere::DazeziDeda);
    }
    DataSyncHelper::UploadDazeziDedaData();
    co_await flight;
    co_return co_await ShowRankPopupProcess();
}

// -- the end

Task<> DazeziDedaHelper::OnFinish() {
    co_await VantrellRushHelper::SubmitWithoutIncreaseScore();
    co_await RefreshServerCached();
}

Task<AnyValue> DazeziDedaHelper::ShowEndRankPopupProcess() {
    SetHasExposeRankFinishedPopup(true);
    DataSyncHelper::UploadDazeziDedaData();
    return ShowRankPopupProcess();
}

Task<> DazeziDedaHelper::Finish() {
    // Without the ranking it is not known whether there is a reward.
    if (!currentRanking || HasCheckedFinishedAndNeedToReset() || !IsSeasonEnd() || CanClaim()) co_return;
    const auto result = co_await VantrellRushHelper::ReceiveReward();
    if (HasCheckedFinishedAndNeedToReset()) co_return;
    if (result && (result->IsAllowRemoveCacheBeforeClaim() || result->IsAllowRemoveCacheAfterClaim()))
        AcceptEnd({});
}

Task<> DazeziDedaHelper::Claim() {
    if (!CanClaim()) co_return PopupManager::Close();
    const std::vector<RewardInfo> rewards = RewardsInChestOrder();
    const RewardChestData chest(GetRewardChestSpriteName(ChestPiece::Head),
                                GetRewardChestSpriteName(ChestPiece::HeadOpen),
                                GetRewardChestSpriteName(ChestPiece::Body), rewards);
    co_await PopupManager::ShowAsync("RewardChestPopup", chest);

    const auto payWhenLate = [](const bool& isClaimed) {
        if (isClaimed) OwedRewards::Give(TillwardWhere::DazeziDeda);
    };
    const std::optional<bool> isClaimed = co_await ui::AwaitOnScreen<bool>(ClaimReward(rewards), payWhenLate);
    if (isClaimed.value_or(false)) co_return PopupManager::Close(RushReward(rewards));
    PopupManager::Close();
    ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::NetworkIsUnstable);
}

// Until it is confirmed, the service agrees as often as it is asked.
Task<bool> DazeziDedaHelper::ClaimReward(std::vector<RewardInfo> rewards) {
    const auto result = co_await VantrellRushHelper::ReceiveReward();
    if (!result || !result->IsAllowRemoveCacheAfterClaim() || HasCheckedFinishedAndNeedToReset())
        co_return false;
    AcceptEnd(rewards);
    co_return true;
}

void DazeziDedaHelper::AcceptEnd(const std::vector<RewardInfo>& rewards) {
    SendEndLog();
    {
        // Whoever has opened the popup pays, once it has closed.
        const Preferences::Batch oneWrite;
        SetHasCheckedFinishedAndNeedToReset(true);
        if (!rewards.empty()) OwedRewards::Add(TillwardWhere::DazeziDeda, rewards);
    }
    DataSyncHelper::UploadDazeziDedaData();
}

Task<> DazeziDedaHelper::CheckReset() {
    if (!HasCheckedFinishedAndNeedToReset()) co_return;
    if (!co_await VantrellRushHelper::ConfirmAndRemoveCache()) co_return;
    ResetCustomData();
    DataSyncHelper::UploadDazeziDedaData();
}

void DazeziDedaHelper::ResetCustomData() {
    const Preferences::Batch oneWrite;
    iconAnimProgress.SetCachedRankOnIcon(0);
    SetHasExposeAlarmPopup(false);
    SetHasExposeRankStartPopup(false);
    SetHasExposeRankFinishedPopup(false);
    SetHasCheckedFinishedAndNeedToReset(false);
}

// -- logs

int DazeziDedaHelper::Tier() const {
    return VantrellRushHelper::User()->GetTier(*currentRanking);
}

std::optional<std::string> DazeziDedaHelper::GroupId() const {
    if (!currentRanking || !currentRanking->tierGroupMap || !HasJoined()) return std::nullopt;
    const auto group = currentRanking->tierGroupMap->find(std::to_string(Tier()));
    return group == currentRanking->tierGroupMap->end() ? std::nullopt : std::optional(group->second);
}

void DazeziDedaHelper::SendJoinLog() const {
    if (const auto groupId = GroupId())
        LogHelper::SendCustomLog(
            "Dazezideda", {SeasonNumber(), *groupId, Tier(), PlayerInfo::HighestClearedLevelIndex() + 1});
}

void DazeziDedaHelper::SendEndLog() const {
    const auto groupId = GroupId();
    if (!groupId) return;
    const std::string player =
        OstraneHelper::UserId().value_or("") + " | " + VantrellRushHelper::User()->Name();
    LogHelper::SendCustomLog("Dazezideda_result",
                             {MyData()->rank, MyData()->score, SeasonNumber(), *groupId, player});
}

void DazeziDedaHelper::TestAutomatorSetup() {
    PlayerInfo::SetHighestClearedLevelIndex(AvailableLevel);
    SetHasExposeRankStartPopup(true);
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::DazeziDeda, true);
}

}  // namespace game
