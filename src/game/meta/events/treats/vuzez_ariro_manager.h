#pragma once

#include "engine/core/random.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/events/collect_events.h"
#include "game/meta/events/core/ladder_event.h"

namespace game {

// The treats, from Monday to Thursday: some cubes carry one, and they fill five bowls for the dog. A step
// that is reached waits until the player claims it in the popup.
class VuzezAriroManager final : public LadderEvent,
                                public IVuzezAriro,
                                public foundation::Singleton<VuzezAriroManager> {
public:
    enum class RewardState { NONE = -1, CAN_CLAIMED, COMPLETED };

    VuzezAriroManager();

    // -- the week

    int UnlockLevel() const override { return 46; }
    bool IsAvailableDay() const override { return IsBeforeFriday(); }
    engine::DateTime CalculateEventEndTime() const override { return Next(std::chrono::Friday); }
    bool CanEventStart() const override { return LadderEvent::CanEventStart() && !HasReservedReset(); }
    // Only after a week whose rewards were all received: any other has its end popup.
    bool NeedReset() override;
    void ResetEvent() override;
    // The end was seen, and the next arrival at home resets.
    bool HasReservedReset() const;
    void SetHasReservedReset(bool has);
    void ReserveReset() { SetHasReservedReset(true); }
    void OnEnterMainPage();
    void OnLeavePopup();
    void UploadData() override;

    // -- a level

    // What the next levels' shares are drawn from.
    void SetRandom(engine::Random source) { random = source; }
    float GetValue(int levelNumber) const override;
    bool CanCollect() const override { return LadderEvent::CanCollect(); }
    bool CanCollectInGame(ProgressType) override;
    bool CanUpdateDestroyCount(const board::Entity& destroyed) const override;
    void UpdateTempProgress(int count) override { LadderEvent::UpdateTempProgress(count); }
    void SendClearLog(const PlayPageParam&, const std::string&) override;

    // -- the steps

    RewardState GetRewardState(int index) const;
    void SetRewardState(int index, RewardState state);
    int GetClaimCount() const { return CountSteps(RewardState::CAN_CLAIMED); }
    bool CanClaimReward() const { return GetClaimCount() >= 1; }
    // Every step is reached.
    bool IsAllClear() const { return CountSteps(RewardState::NONE) == 0; }
    bool IsAllGetReward() const { return CountSteps(RewardState::COMPLETED) == MissionCount(); }
    void SetNextMission() override;
    // Passes every step that is filled, without a show.
    void UpdateState();

    std::string RewardTillwardWhere() const override { return "event_vuzezariro"; }
    std::vector<RewardInfo> GetRewardList() const override { return GetRewardList(Index()); }
    // None for a step that there isn't.
    std::vector<RewardInfo> GetRewardList(int index) const;
    // Grants a step that waits; any other is left alone.
    void OnClaim(int index);
    void OnClaimReward(const std::vector<RewardInfo>&) override;

    // -- its screens

    std::string RelatedPopupName() const override { return "VuzezAriroPopup"; }
    bool CanShow() override { return LadderEvent::CanShow() && !HasReservedReset(); }
    // Also for a filled step that came from the server, and so was never counted up.
    bool CanAnimPopupGauge() const override { return LadderEvent::CanAnimPopupGauge() || IsMissionClear(); }
    std::string GetQuestIconSpriteName() const override { return "dogbone_continue"; }
    // The colour of a step's bowl; -1 is the current step.
    std::string GetBowlSpriteName(int index = -1) const;
    bool CanPlayTutorial() { return !HasShownPlayTutorial() && CanCollectInGame(ProgressType::Icon); }
    bool HasShownInfoTutorial() const;
    void SetHasShownInfoTutorial(bool has);
    bool HasShownPlayTutorial() const;
    void SetHasShownPlayTutorial(bool has);

    void RegisterAlarms() const override;

    void CheatStepMax() {
        SetProgressForCheat(GoalCount() - 1);
        SetPopupCount(TotalCount());
    }
    void CheatStepClear() { SetNextMission(); }
    void CheatStepAllClear();

private:
    std::chrono::days LongestPeriod() const override { return std::chrono::days(4); }
    int CountSteps(RewardState state) const;
    std::string RewardStateKey(int index) const;

    mutable engine::Random random;
};

}  // namespace game
