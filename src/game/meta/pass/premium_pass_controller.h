#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "game/meta/economy/progress_type.h"
#include "game/meta/home/icons/collect_anim_strategy.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/meta/pass/premium_pass_params.h"
#include "game/meta/pass/season/premium_pass_setting.h"
#include "game/ui/widgets/timers/day_change_ticker.h"
#include "platform/analytics/event_value.h"
#include "platform/time/utility/timer.h"

#include <memory>
#include <optional>

namespace game {

// The season pass: levels earn keys, keys climb the steps, and each step has a reward for all or for the
// premium track. A season stays the playing one beyond its time, until its end was shown and paid; the next
// reset check then begins the one that runs. Others reach it through PremiumPassHelper.
//
// The record may be replaced or cleared during any wait, so a flow asks again after each.
class PremiumPassController final : public RegulatEventInvoker::IDayChangedEvent,
                                    public ICollectProgress,
                                    public ICollectForIconAnim,
                                    public IContentsToVisitPlayPageToOpenFirst {
public:
    using Rewards = std::vector<RewardInfo>;
    using StepType = PremiumPassStep::Type;
    using TimerPtr = std::shared_ptr<platform::utility::Timer>;

    static constexpr const char* BundleId = "premiumpassbundle";
    static constexpr int UnlockLevel = PremiumPassSetting::UnlockLevel;
    static constexpr int MaxHeart = PremiumPassSetting::MaxHeart;

    // Loads the record and brings it up to date. Not in the constructor: an upload asks the helper for it.
    void Start();

    // -- the playing season's content; none, or empty, without one

    const PremiumPassData* CurrentPlayingData() const;
    const PremiumPassPeriod* CurrentPlayingPeriod() const;
    const PremiumPassSeasonalUIData& CurrentPlayingSeasonalUIData() const;
    const PremiumPassStep* GetStartStep(StepType type) const;
    const PremiumPassStep* GetStep(int stepIndex) const;
    const PremiumPassStep* GetCurrentStep(ProgressType type) const { return GetStep(GetStepIndex(type)); }
    int StepCount() const;
    int SpecialRewardIndex() const { return StepCount() - 1; }
    // The rows of the list: the two start steps and the track.
    int TierCount() const { return StepCount() + 2; }
    // The keys that finish each step.
    std::vector<int> AccumulatedGoals() const;
    int GetMaxTotalCountToCollect() const { return KeysBefore(StepCount()); }
    int KeysBefore(int stepIndex) const;

    // -- progress

    int TotalCount() const override { return myUserData.totalCount; }
    int DeltaCount() const override { return myUserData.deltaCount; }
    int IconCount() const override { return myUserData.iconCount; }
    int PopupCount() const override { return myUserData.popupCount; }
    bool IsPremiumUser() const { return myUserData.isPremiumUser; }
    // The steps that are done; but the last index also stands for all of them.
    int GetStepIndex(ProgressType type) const;
    int GetLocalCount(ProgressType type) const;
    int GetLocalGoal(ProgressType type) const { return GetLocalGoal(GetStepIndex(type)); }
    int GetLocalGoal(int stepIndex) const;
    bool IsAllClear(ProgressType type) const;
    bool IsSpecialReward(ProgressType type) const { return GetStepIndex(type) == SpecialRewardIndex(); }
    // That counter has a finished step still to show.
    bool IsStepUpgraded(ProgressType type) const;
    // For the level on the play page.
    int CalculateDeltaCount() const;

    void UpdateProgress(int deltaCount) override;
    void UpdateIconProgress() override;
    void UpdatePopupProgress() override;
    void CheckIconOpenView();

    // -- gates

    bool HasEverOpened() const override;
    bool IsPlaying() const;
    static bool IsAvailableLevel();
    bool IsAvailableDay() const;
    bool IsSeasonEnd() const;
    bool IsLastRewardPopupTime() const { return isLastRewardPopupTime; }
    // Levels earn the keys: without one left, a season would be a promise that nobody can keep.
    static bool AreLevelsLeft();
    bool CanOpen() const { return IsAvailableLevel() && AreLevelsLeft() && IsAvailableDay(); }
    bool CanReset() const { return CanOpen() && HasEverOpened() && !IsPlaying() && IsNewSeason(); }
    // Also for the last level, which is cleared when it earns its keys.
    bool CanCollect() const {
        return IsAvailableLevel() && IsAvailableDay() && IsRunning() && !IsAllClear(ProgressType::Total);
    }
    bool CanShowIcon() const { return IsPlaying(); }
    bool CanShowIconOpenView() const { return needToShowIconOpenView; }
    bool CanAnimIcon() const { return CanShowIcon() && DeltaCount() >= 1 && IconCount() < TotalCount(); }
    bool CanAnimPopupUpgradeTier() const { return IsStepUpgraded(ProgressType::Popup); }
    bool CanProcessOpen() const;
    bool CanProcessPurchase() const;
    bool CanProcessEnd() const { return IsPlaying() && IsSeasonEnd(); }
    // Not in the season's last tick either, which its countdown shows as the end.
    bool CanShowBundle() const {
        return IsRunning() && !IsPremiumUser() && AreLevelsLeft() && timer && !timer->IsDone();
    }
    bool CanShowContinueBanner() const { return CanShowBundle(); }
    bool CanShowStoreItem() const { return CanShowBundle(); }
    bool CanShowHeartStoreBanner() const;
    // This level's keys would finish a step whose reward the player can take.
    bool CanShowFailInfo() const;
    bool CanSendLocalPush() const { return IsRunning(); }
    void RegisterAlarms() const;

    // -- the calendar

    // 0 between two periods.
    int CalculatePeriodNumber() const;
    int CalculateLocalSeasonNumber() const;
    int TotalSeasonNumber() const;
    // Of the playing season; zero and none without one.
    engine::DateTime StartTime() const;
    engine::DateTime EndTime() const;
    TimerPtr Timer() const { return timer; }

    // -- what it is told

    void OnDayChanged() override { CheckSeason(); }
    void OnEnterMainPage();
    void OnLevelClear();
    // A premium track that costs nothing: the running season's or, if that is active already, the next one's.
    void OnGift();
    void OnEnterPopup();
    void OnLeavePopup() const;
    // After each change that the home's icons may show.
    engine::Listeners<>& ArrangeIcon() { return arrangeIcon; }

    // -- the record

    void CheckReset();
    // Begins the season that runs now, with nothing carried over.
    void Reset();
    const PremiumPassUserData& LoadUserDataOnDataSync() const { return myUserData; }
    void SaveUserDataOnDataSync(const PremiumPassUserData& otherData);
    void ForceRefreshDataFromLocalSave();

    // -- rewards (premium_pass_controller_rewards.cpp)

    Rewards GetRewardInfos(int stepIndex) const;
    Rewards GetStartRewardInfos(StepType type) const;
    bool HasEverGotStartReward(StepType type) const;
    bool HasEverGotReward(int stepIndex) const;
    bool HasEverGotAnyReward() const;
    bool CanGetStartReward(StepType type) const;
    bool CanGetReward(int stepIndex, ProgressType type) const;
    bool CanGetSpecialReward() const { return CanGetReward(SpecialRewardIndex(), ProgressType::Total); }
    bool CanGetLastReward() const;
    int CountUnreceivedReward(ProgressType type) const;
    // Merged by item, and without the special reward.
    Rewards GetUnreceivedRewards(StepType type) const;
    static Rewards GetTotalUnreceivedRewards(Rewards unReceivedFreeRewards,
                                             const Rewards& unReceivedPremiumRewards);
    // Mark and grant are one write. What is not due, or was paid, is not paid.
    void OnClaim(int stepIndex);
    void OnClaimStartReward(StepType type);

    // -- flows, each until its last popup has closed (premium_pass_controller_flows.cpp)

    engine::Task<std::optional<PremiumPassPopupCloseParam>> ProcessStart();
    engine::Task<PremiumPassPopupCloseParam> ProcessTryPurchase(PremiumPassBuyPlaceType place);
    // Activates the premium track at once; false when the season is over.
    engine::Task<bool> Buy(PremiumPassBuyPlaceType place);
    // Once for an activation, however many ask for it.
    engine::Task<> ProcessAfterPurchase();
    engine::Task<> ProcessEnd();
    engine::Task<> ProcessWithMainPopupCloseParam(PremiumPassPopupCloseParam closeParam);
    static std::string GetCommonLogWhere(PremiumPassBuyPlaceType place);

private:
    friend class PremiumPassCheatHelper;

    bool IsRunning() const { return IsPlaying() && !IsSeasonEnd(); }
    // The calendar's season and the record's.
    std::pair<int, int> CurrentSeason() const {
        return {CalculatePeriodNumber(), CalculateLocalSeasonNumber()};
    }
    std::pair<int, int> RecordedSeason() const {
        return {myUserData.playingPeriodNumber, myUserData.playingSeasonLocalNumber};
    }
    bool HasRecordedSeasonBegunAnywhere() const;
    // One that is over stays so, though a journey west may bring its last hours back.
    bool IsNewSeason() const {
        return CurrentSeason() > RecordedSeason() || !HasRecordedSeasonBegunAnywhere();
    }
    int SwitchProgressTypeToCount(ProgressType type) const;
    void Load();
    void Repair();
    void Save() const;
    void SaveAndArrangeIcon();
    void SetTimer();
    void CheckMaxHeartValue() const;
    void CheckSeason();
    // Up to four values.
    void SendLog(const char* logName, platform::EventValues values = {}) const;
    int PremiumFlag() const { return IsPremiumUser() ? 1 : 0; }

    static void Give(const Rewards& rewardInfos, StepType type);
    void Claim(int stepNumber, const Rewards& rewardInfos, StepType type);
    void SendClaimLog(const std::string& where, const Rewards& rewardInfos) const;
    // Ends the season, and gives what that has paid.
    Rewards ClaimLastRewards();

    // Tells the player why not.
    bool CheckOnSale() const;
    void OnPurchase(PremiumPassBuyPlaceType place);
    void Activate();
    engine::Task<> ShowPremiumStartRewards();
    engine::Task<> ShowSpecialRewardPopupIfCan();
    engine::Task<> ShowLastRewardPopupIfCan();
    void ReserveReset();

    const PremiumPassSetting setting;
    PremiumPassUserData myUserData;
    TimerPtr timer;
    bool needToShowIconOpenView = false;
    bool isLastRewardPopupTime = false;
    bool isProcessingAfterPurchase = false;
    engine::Listeners<> arrangeIcon;
    engine::Subscription serverSelections;
};

}  // namespace game
