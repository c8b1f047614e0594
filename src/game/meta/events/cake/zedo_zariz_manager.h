#pragma once

#include "foundation/diagnostics/singleton.h"
#include "game/board/match/booster_type.h"
#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/progress/contents_open_helper.h"

#include <array>

namespace game {

// The weekend's cake: from Friday to Sunday each won level adds a berry, and three goals each bring a chest.
// It goes on collecting while a chest waits.
//
// A step index tells how many goals a count has reached, 0 to 3; a reward index names a chest, 0 to 2.
class ZedoZarizManager final : public CollectEventController,
                               public IContentsToVisitPlayPageToOpenFirst,
                               public foundation::Singleton<ZedoZarizManager> {
public:
    // Each from the start of the period.
    static constexpr std::array goalCountList{4, 12, 24};
    static constexpr int OneStepIndex = 0, TwoStepIndex = 1, ThreeStepIndex = 2, CompleteStepIndex = 3;
    static constexpr int FirstInGameBoosterRewardNumber = 1, SecondInGameBoosterRewardNumber = 2;
    static constexpr const char* LastFirstInGameBoosterTypeKey = "lastFirstInGameBoosterTypeKey";
    static constexpr const char* LastSecondInGameBoosterTypeKey = "lastSecondInGameBoosterTypeKey";

    ZedoZarizManager() : CollectEventController("ZedoZarizManager") {}

    int UnlockLevel() const override { return 35; }
    bool IsAvailableDay() const override;
    engine::DateTime CalculateEventEndTime() const override;
    std::string RelatedPopupName() const override { return "ZedoZarizPopup"; }
    std::string RewardTillwardWhere() const override;
    int GoalCount() const override { return goalCountList.back(); }
    bool HasEverOpened() const override;
    void UploadData() override;

    Status GetCurrentStatus(ProgressType type) override;
    void ResetEvent() override;
    bool CanAnimIcon() override;
    bool CanAnimPopupGauge() const override;
    void Cheat(int goalCount) { SetProgressForCheat(goalCount); }

    // -- a level

    bool CanCollectInGame(ProgressType type) override;
    void UpdateTempProgress(int oneDeltaCount) override;
    // The berry is at stake from the level's start.
    void CountUpAchieve() { UpdateTempProgress(1); }
    void ProcessOnStart() override;
    void SendClearLog(const PlayPageParam& playParam, const std::string& stageName) override;

    // -- the steps

    static int GetProgressStepIndex(int collectCount);
    static int GetStepGoalCount(int index);
    static int GetRewardIndex(int progressStepIndex);
    int GetCurrentProgressStepIndex(ProgressType type) const {
        return GetProgressStepIndex(GetCurrentProgress(type));
    }
    // The goal ahead, or the last one; and the goal behind, or 0.
    int GetCurrentStepGoalCount(ProgressType type) const {
        return GetStepGoalCount(GetCurrentProgressStepIndex(type));
    }
    int GetPreviousStepGoalCount(ProgressType type) const;
    int GetCurrentRewardIndex(ProgressType type) const {
        return GetRewardIndex(GetCurrentProgressStepIndex(type));
    }
    bool IsClearStep(int index, ProgressType type) const {
        return GetCurrentProgress(type) >= GetStepGoalCount(index);
    }
    bool IsClearAllStep(int progress) const { return progress >= GoalCount(); }
    bool IsClearAllStep(ProgressType type) const { return IsClearAllStep(GetCurrentProgress(type)); }
    // Any goal is reached.
    bool IsClearCurrentQuest(ProgressType type) const override {
        return IsClearStep(GetCurrentRewardIndex(type), type);
    }

    // -- the chests

    // Without an index, the one that the popup has counted up to.
    std::vector<RewardInfo> GetRewardList() const override {
        return GetRewardList(GetCurrentRewardIndex(ProgressType::Popup));
    }
    static std::vector<RewardInfo> GetRewardList(int rewardIndex);
    void OnClaimReward(const std::vector<RewardInfo>&) override {
        OnClaimReward(GetCurrentRewardIndex(ProgressType::Popup));
    }
    void OnClaimReward(int rewardStepIndex);

    std::string GetRewardKey(int rewardIndex) const;
    bool IsReceivedRewardStep(int rewardIndex) const;
    void SetReceivedRewardStep(int rewardIndex, bool isReceived);
    void ResetReceivedRewardSteps();
    std::vector<int> ReceivedRewardSteps() const;
    // Those before the popup's chest that were never received: no button would pay them.
    std::vector<int> PassedRewardSteps() const;
    bool IsReceivedCurrentReward(ProgressType type) const {
        return IsReceivedRewardStep(GetCurrentRewardIndex(type));
    }
    bool DidReceivedCurrentReward() const override { return !ReceivedRewardSteps().empty(); }
    bool IsAllReceivedReward() const { return ReceivedRewardSteps().size() == goalCountList.size(); }

    // -- the two boosters of the last chest, drawn for each period

    static BoosterType LastFirstInGameBoosterType();
    static BoosterType LastSecondInGameBoosterType();
    static void SetLastInGameBoosterTypes(BoosterType first, BoosterType second);
    static bool HasEverSavedFirstInGameBoosterType() {
        return LastFirstInGameBoosterType() != BoosterType::NONE;
    }
    // Never the same pair twice in a row.
    static void SetRandomInGameBoosterReward();
    // A stored pair that is none is reported and drawn anew.
    static std::string GetRandomInGameBoosterId(int number);
    void RegisterAlarms() const override;

private:
    std::chrono::days LongestPeriod() const override { return std::chrono::days(3); }
};

}  // namespace game
