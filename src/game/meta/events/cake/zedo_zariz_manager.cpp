#include "game/meta/events/cake/zedo_zariz_manager.h"

#include "engine/core/preferences.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/sync/data_sync_helper.h"
#include "platform/notifications/alarm.h"
#include "platform/time/time_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using platform::TimeHelper;

// -- the period

bool ZedoZarizManager::IsAvailableDay() const {
    return TimeHelper::DayOfWeekIndex(Now().DayOfWeek()) >= TimeHelper::DayOfWeekIndex(std::chrono::Friday);
}

engine::DateTime ZedoZarizManager::CalculateEventEndTime() const {
    return TimeHelper::GetNextMonday(platform::TimeBase::Server);
}

std::string ZedoZarizManager::RewardTillwardWhere() const {
    return TillwardWhere::ZedoZariz;
}

bool ZedoZarizManager::HasEverOpened() const {
    return ContentsOpenHelper::HasEverOpened(ContentsOpenHelper::Contents::ZedoZariz);
}

void ZedoZarizManager::UploadData() {
    DataSyncHelper::UploadZedoZarizData();
}

CollectEventController::Status ZedoZarizManager::GetCurrentStatus(ProgressType type) {
    if (!IsAvailableLevel()) return Status::NOT_AVAILABLE_LEVEL;

    const bool chestWaits = IsClearCurrentQuest(type) && !IsReceivedCurrentReward(type);
    if (!IsEventOver()) {
        if (!IsAvailableDay()) return Status::NOT_AVAILABLE_DATE;
        if (chestWaits) return Status::CLAIM;
        return IsClearAllStep(type) && IsAllReceivedReward() ? Status::CLEAR : Status::NORMAL;
    }
    if (chestWaits) return Status::CLAIM_PAST;
    if (!IsClearAllStep(type) && GetUserEventTimer()) return Status::FINISHED;
    return IsAvailableDay() ? Status::NEED_RESET : Status::NOT_AVAILABLE_DATE;
}

void ZedoZarizManager::ResetEvent() {
    const engine::Preferences::Batch oneWrite;
    SetRandomInGameBoosterReward();
    ResetReceivedRewardSteps();
    CollectEventController::ResetEvent();
}

bool ZedoZarizManager::CanAnimIcon() {
    return CanShow() && IconCount() < TotalCount();
}

// A restored record leaves nothing to count, but may have passed a chest.
bool ZedoZarizManager::CanAnimPopupGauge() const {
    return PopupCount() < IconCount() || !PassedRewardSteps().empty();
}

// -- a level

bool ZedoZarizManager::CanCollectInGame(ProgressType type) {
    return CollectEventController::CanCollectInGame(type) ||
           (GetCurrentStatus(type) == Status::CLAIM && !IsClearAllStep(type));
}

void ZedoZarizManager::UpdateTempProgress(int oneDeltaCount) {
    if (HasEverOpened()) CollectEventController::UpdateTempProgress(oneDeltaCount);
}

void ZedoZarizManager::ProcessOnStart() {
    CollectEventController::ProcessOnStart();
    CountUpAchieve();
}

void ZedoZarizManager::SendClearLog(const PlayPageParam&, const std::string& stageName) {
    if (TempCountInLevel() < 1) return;
    const auto isClear = [this](int index) { return IsClearStep(index, ProgressType::Total); };
    LogHelper::SendCustomLog(
        "Zedozariz", {TempCountInLevel(), fmt::format("{}_{}", TotalCount(), GoalCount()), stageName,
                      fmt::format("1_{:d}_2_{:d}_3_{:d}", isClear(OneStepIndex), isClear(TwoStepIndex),
                                  isClear(ThreeStepIndex))});
}

// -- the steps

int ZedoZarizManager::GetProgressStepIndex(int collectCount) {
    return static_cast<int>(std::ranges::upper_bound(goalCountList, collectCount) - goalCountList.begin());
}

int ZedoZarizManager::GetStepGoalCount(int index) {
    return goalCountList[static_cast<size_t>(std::clamp(index, OneStepIndex, ThreeStepIndex))];
}

int ZedoZarizManager::GetRewardIndex(int progressStepIndex) {
    return std::clamp(progressStepIndex - 1, OneStepIndex, ThreeStepIndex);
}

int ZedoZarizManager::GetPreviousStepGoalCount(ProgressType type) const {
    const int step = GetCurrentProgressStepIndex(type);
    return step == 0 ? 0 : GetStepGoalCount(step - 1);
}

// -- reminders

void ZedoZarizManager::RegisterAlarms() const {
    if (!IsAvailableLevel()) return;
    if (IsClearAllStep(ProgressType::Popup) && IsAllReceivedReward() && IsAvailableDay()) return;
    const auto thisWeek = [](std::chrono::weekday day, int hour) {
        return engine::Moment::FromLocal(
            TimeHelper::GetCurrentWeekDateTime(platform::TimeBase::Server, day, hour, 0, 0));
    };
    platform::Alarm::Register("ZedoZarizSaturdayOpen", "🍰 Zedo Zariz has started!! 🍰",
                              "Join the zedo zariz to enjoy amazing rewards! 🎁",
                              thisWeek(std::chrono::Friday, 13));
    platform::Alarm::Register("ZedoZarizEnd", "Zedo Zariz is ending soon! ⏰",
                              "Zedo zariz is nearly over! Don’t miss amazing rewards!⌛",
                              thisWeek(std::chrono::Sunday, 17));
}

}  // namespace game
