// Seasons and tables: what is due, and the flows through the popups.
#include "game/social/race/rules/devad_ovizu_controller.h"

#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/ranking/competition/open_claim.h"
#include "game/social/team/popups/input_name_popup.h"
#include "platform/account/ostrane_helper.h"
#include "services/competition/vantrell_helper.h"
#include "services/team/team_db_controller.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace game {

using engine::Task;
using ui::PopupManager;
using vantrell::JoinResultType;

namespace {

Task<> PayOwedRewards(std::vector<RewardInfo> rewards) {
    co_await PopupManager::WaitWhileChanging();
    co_await RewardManager::GiveRewardsAndShowAnim(
        RewardParam(std::move(rewards), TillwardWhere::DevadOvizu, RewardParam::Type::EventReward));
}

}  // namespace

std::optional<std::string> DevadOvizuController::RankingId() const {
    return CurrentSeason() ? std::optional(CurrentSeason()->rankingId) : std::nullopt;
}

engine::Moment DevadOvizuController::StartTime() const {
    return CurrentSeason() ? CurrentSeason()->startTime : engine::Moment();
}

engine::Moment DevadOvizuController::EndTime() const {
    return CurrentSeason() ? CurrentSeason()->endTime : engine::Moment();
}

bool DevadOvizuController::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::DevadOvizu);
}

// -- what is allowed or due

bool DevadOvizuController::IsAvailableLevel() const {
    return PlayerInfo::HighestClearedLevelIndex() >= AvailableLevel;
}

bool DevadOvizuController::CanPlay() const {
    return IsAvailableLevel() && engine::Device::IsReachable() && platform::OstraneHelper::IsReady() &&
           CurrentSeason();
}

bool DevadOvizuController::CanJoin() const {
    return CanPlay() && !IsJoinedTable() && raceData &&
           VantrellRaceDataHelper::IsJoinAble(raceData->rankingDocument) && !IsBlocked();
}

bool DevadOvizuController::IsTableEnd() const {
    if (!IsMyTableEnd() || !raceData || !raceData->receiveRewardResult) return false;
    return raceData->receiveRewardResult->IsAllowRemoveCacheAfterClaim() ||
           raceData->receiveRewardResult->IsAllowRemoveCacheBeforeClaim();
}

bool DevadOvizuController::IsSeasonEnd() const {
    if (!CanPlay() || !HasEverOpened() || !userData.hasEverJoinedInThisSeason) return false;
    if (!IsJoinedTable() && raceData && raceData->isSeasonGone) return true;
    if (!CurrentSeason()->isAlive || !CurrentSeason()->isJoinable) return true;
    return raceData && raceData->rankingDocument &&
           userData.playingSeasonNumber < raceData->rankingDocument->seasonNumber;
}

// The player has a table whose outcome a failed request has kept back. Ending the season now would give it up
// unpaid.
bool DevadOvizuController::IsResultMissing() const {
    if (!raceData) return true;
    if (raceData->isSeasonGone || userData.playingSeasonNumber < SeasonNumber()) return false;
    if (!VantrellRaceHelper::GetMyData()) return false;
    return !IsJoinedTable() || (IsMyTableEnd() && !IsTableEnd());
}

bool DevadOvizuController::CanClaim() const {
    return IsTableEnd() && HasEarnedReward() && CanGetRewardRank(MyRank()) && !IsBlocked();
}

bool DevadOvizuController::CanExposeTableEnd() const {
    return CanProcessTableEnd() && !CanProcessSeasonEnd() && !userData.hasExposeTableEndPopup;
}

// -- flows

Task<> DevadOvizuController::RefreshServerCached(engine::CancellationToken token) {
    raceData = co_await VantrellRaceHelper::GetVantrellRaceDataAsync(RaceFetch::Forced, token);
    PayClaimOfLostTable();
    if (CanPlay()) DataSyncHelper::UploadDevadOvizuData();
}

// After the longest wait, what is known already has to do.
Task<> DevadOvizuController::RefreshBehindLock() {
    co_await ui::AwaitOnScreen(RefreshServerCached());
}

Task<JoinResultType> DevadOvizuController::Join(std::string where, engine::CancellationToken token) {
    // The player may tap again while a slow service still joins him, and one table must count once.
    if (isJoining) {
        co_await engine::WaitUntil([this] { return !isJoining; });
        co_return IsJoinedTable() ? JoinResultType::Success : JoinResultType::FailUnknownResultCase;
    }
    if (!CanJoin()) co_return JoinResultType::FailInvalidInput;
    const engine::RaisedFlag joining(isJoining);
    const JoinResultType result = co_await VantrellRaceHelper::JoinAsync(token);
    if (token.IsCancelled() || (result != JoinResultType::Success && result != JoinResultType::AlreadyJoined))
        co_return result;

    // The table is of the service's season, which may be later than the invitation's. Noted under the old
    // one, it would count as over, and be given up unpaid.
    co_await VantrellRaceHelper::GetRankingDocumentAsync(token);
    if (userData.playingSeasonNumber < SeasonNumber()) userData.joinCountInThisSeason = 0;
    userData.hasEverJoinedInThisSeason = true;
    userData.playingSeasonNumber = SeasonNumber();
    ++userData.joinCountInThisSeason;
    userData.isAlreadyAnimIcon = true;
    SaveAndUpload();
    co_await RefreshServerCached(token);
    SendJoinLog(where);
    co_return result;
}

Task<> DevadOvizuController::ProcessStart() {
    using enum DevadOvizuStartState;
    if (userData.hasEverJoinedInThisSeason)
        return ShowStartPopup(userData.isClaimInLastTable ? TableEndSuccess : TableEndFail);
    if (!userData.hasExposeStartPopup) {
        SendSeasonStartLog();
        DataSyncHelper::UploadDevadOvizuData();
    }
    return ShowStartPopup(SeasonStart);
}

Task<> DevadOvizuController::ShowStartPopup(DevadOvizuStartState state) {
    if (!std::exchange(userData.hasExposeStartPopup, true)) userData.Save();
    const auto answer =
        co_await PopupManager::ShowAsync<DevadOvizuStartAnswer>("DevadOvizuStartPopup", state);
    if (answer == DevadOvizuStartAnswer::JoinSuccess) co_await ShowMainPopup(RefreshServer::No);
}

Task<DevadOvizuAnswer> DevadOvizuController::ShowMainPopup(RefreshServer refresh) {
    if (!IsSeasonEnd() && !services::team::TeamDBController::Instance().IsMyUserExist()) {
        co_await troupel::InputNamePopup::EnsureName(troupel::InputNamePopup::State::DevadOvizu);
        refresh = RefreshServer::Yes;
    }
    if (refresh == RefreshServer::Yes) co_await RefreshBehindLock();
    UpdateCachedRank();
    if (!CurrentSeason() || !IsJoinedTable()) {
        ui::ToastMessageSystem::Instance().ShowMessage("Server error on Devad Ovizu... Try again later.");
        co_return DevadOvizuAnswer::JustClose;
    }
    co_return co_await PopupManager::ShowAsync<DevadOvizuAnswer>("DevadOvizuPopup");
}

Task<> DevadOvizuController::OnClickIcon() {
    if (CanProcessStart()) co_return co_await ProcessStart();
    if (CanProcessSeasonEnd()) co_return co_await ProcessSeasonEnd(RefreshServer::No);
    if (!IsBlocked()) co_await RefreshBehindLock();
    if (CanProcessTableEnd()) co_return co_await ProcessTableEnd(RefreshServer::No);
    co_await ShowMainPopup(RefreshServer::No);
}

Task<> DevadOvizuController::ProcessTableEnd(RefreshServer refresh) {
    const DevadOvizuAnswer answer = co_await ShowMainPopup(refresh);
    if (!std::exchange(userData.hasExposeTableEndPopup, true)) userData.Save();
    if (answer == DevadOvizuAnswer::Claim) co_await ProcessClaim();
    if (answer != DevadOvizuAnswer::TableEndAndNotRanked) co_return;

    userData.isClaimInLastTable = false;
    if (co_await ResetTableData() && CanJoin()) co_await ProcessStart();
}

Task<> DevadOvizuController::ProcessClaim() {
    // A refresh that failed meanwhile has taken the claim's result along, and the table must not go unpaid.
    if (!CanClaim()) co_return;
    const std::vector<RewardInfo> rewards = GetMyRewardInfos();
    userData.isClaimInLastTable = true;
    if (!co_await ResetTableData(rewards)) co_return;
    co_await PayOwedRewards(rewards);
    if (CanJoin()) co_await ProcessStart();
}

Task<> DevadOvizuController::ProcessSeasonEnd(RefreshServer refresh) {
    if (IsJoinedTable()) co_await ShowMainPopup(refresh);
    if (IsResultMissing()) co_return;

    const std::vector<RewardInfo> rewards = CanClaim() ? GetMyRewardInfos() : std::vector<RewardInfo>();
    {
        // The service offers the reward until the reset confirms the table. Only the block says that it is
        // paid.
        const engine::Preferences::Batch oneWrite;
        OwedRewards::Add(TillwardWhere::DevadOvizu, rewards);
        if (!rewards.empty()) OpenClaim::Forget(VantrellRaceHelper::RaceKeyString);
        userData.hasCheckedFinishedAndNeedToReset = true;
        userData.Save();
    }
    DataSyncHelper::UploadDevadOvizuData();
    if (!rewards.empty()) co_await PayOwedRewards(rewards);
    SendSeasonEndLog();
    co_await PopupManager::ShowAsync("DevadOvizuEndPopup");
}

Task<bool> DevadOvizuController::ResetTableData(std::vector<RewardInfo> earned) {
    // What is blocked has been paid, and nobody waits for it.
    if (IsBlocked())
        co_return co_await engine::WithCancellation(ConfirmTable(std::move(earned)), {},
                                                    foundation::ApplicationScope());
    const auto payWhenLate = [](const bool& isConfirmed) {
        if (isConfirmed) OwedRewards::Give(TillwardWhere::DevadOvizu);
    };
    std::optional<bool> isConfirmed;
    // A table whose confirmation is still under way must not be claimed a second time.
    if (confirmations == 0)
        isConfirmed = co_await ui::AwaitOnScreen<bool>(ConfirmTable(std::move(earned)), payWhenLate);
    if (!isConfirmed.value_or(false))
        ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::NetworkIsUnstable);
    co_return isConfirmed.value_or(false);
}

Task<bool> DevadOvizuController::ConfirmTable(std::vector<RewardInfo> earned) {
    const vantrell::SharedLeaderboard table = MyTable();
    const engine::RaisedCount underWay(confirmations);
    userData.lastTableRank = MyRank();
    userData.Save();
    if (!earned.empty())
        OpenClaim::Note(VantrellRaceHelper::RaceKeyString, OpenClaim::ItemsOf(earned),
                        table->groupId.value_or(""));
    if (!co_await VantrellRaceHelper::ConfirmAsync()) co_return false;

    SendTableEndLog(table);
    {
        const engine::Preferences::Batch oneWrite;
        OwedRewards::Add(TillwardWhere::DevadOvizu, earned);
        if (!earned.empty()) OpenClaim::Forget(VantrellRaceHelper::RaceKeyString);
        userData.ResetWhenTableEnd();
    }
    DataSyncHelper::UploadDevadOvizuData();
    co_return true;
}

// The service has taken the confirmation, and the game was stopped before the answer came.
void DevadOvizuController::PayClaimOfLostTable() {
    const std::optional<OpenClaim> claim = OpenClaim::Load(VantrellRaceHelper::RaceKeyString);
    if (!claim || confirmations > 0 || IsClaimOpen()) return;
    // Only a client that has refreshed knows that there is no table.
    const bool isReady =
        vantrell::VantrellHelper::Instance().CurrentState() == vantrell::VantrellState::Ready;
    if (!isReady || (VantrellRaceHelper::GetMyData() && !IsJoinedTable())) return;
    const engine::Preferences::Batch oneWrite;
    RewardManager::GiveRewards(TillwardStatus::EARN, OpenClaim::RewardsOf(claim->items),
                               TillwardWhere::DevadOvizu);
    OpenClaim::Forget(VantrellRaceHelper::RaceKeyString);
    if (!IsJoinedTable()) userData.ResetWhenTableEnd();
}

Task<> DevadOvizuController::ResetSeasonData() {
    if (!IsJoinedTable()) {
        // The table is only out of reach. Without the block it would be paid again when it is back.
        if (IsResultMissing()) co_return;
        userData.ResetWhenTableEnd();
        userData.ResetWhenSeasonEnd();
    } else if (co_await ResetTableData()) {
        userData.ResetWhenSeasonEnd();
        // The service lists the next season only now.
        co_await RefreshServerCached();
    }
}

void DevadOvizuController::SaveAndUpload() const {
    userData.Save();
    DataSyncHelper::UploadDevadOvizuData();
}

void DevadOvizuController::SaveUserDataOnDataSync(const std::optional<DevadOvizuUserData>& otherData) {
    if (otherData) otherData->Save();
    userData = DevadOvizuUserData::Initialize();
    ReserveAnimIcon(false);
}

// -- analytics

void DevadOvizuController::SendLog(const char* kind, const vantrell::SharedLeaderboard& table,
                                   platform::EventValue sixth, platform::EventValue seventh) const {
    const SharedSeason season = CurrentSeason();
    if (!season) return;
    platform::EventValue tier, lane, rank;
    if (table) tier = table->tier;
    if (const SharedRacer me = VantrellRaceDataHelper::GetMyItemData(table)) {
        rank = me->Rank();
        const std::string tierKey = std::to_string(table->tier);
        if (season->groupSizeInfo && season->groupSizeInfo->contains(tierKey))
            lane = fmt::format("{0}/{1}", me->LaneNumber(), season->groupSizeInfo->at(tierKey));
    }
    LogHelper::SendCustomLog(
        "Devadovizu", {kind, season->seasonNumber, tier, lane, rank, std::move(sixth), std::move(seventh),
                       platform::commonlog::TillwardStage::StageName()});
}

void DevadOvizuController::SendJoinLog(const std::string& where) const {
    SendLog("In", MyTable(), userData.joinCountInThisSeason, where);
}

void DevadOvizuController::SendTableEndLog(const vantrell::SharedLeaderboard& table) const {
    SendLog("Finish", table, userData.joinCountInThisSeason);
}

void DevadOvizuController::SendSeasonEndLog() const {
    SendLog("End", MyTable(), userData.joinCountInThisSeason, userData.totalScoreSum);
}

}  // namespace game
