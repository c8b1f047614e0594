#pragma once

#include "game/meta/economy/progress_type.h"
#include "game/meta/economy/rewards/reward_info.h"
#include "game/meta/economy/server_timers.h"
#include "game/meta/events/core/event_controller.h"
#include "game/meta/home/icons/collect_anim_strategy.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

struct PlayPageParam;

// An event in which the player collects in levels towards a goal until a period ends. Its state lies in the
// preferences. What asks for its status changes nothing: periods begin and end in CheckAndReset.
class CollectEventController : public EventController, public ICollectProgress, public ICollectForIconAnim {
public:
    enum class Status {
        NOT_AVAILABLE_LEVEL,
        NOT_AVAILABLE_DATE,
        NORMAL,
        CLAIM,       // the goal is reached
        CLEAR,       // and its reward received
        FINISHED,    // over without the goal
        CLAIM_PAST,  // over, with a reward that waits
        NEED_RESET
    };

    // -- all events, in the order of InitEventList

    static void InitEventList();
    static bool IsInitialized();
    static const std::vector<CollectEventController*>& CollectEventList();
    // At each arrival at the home or a level, and at home once a second.
    static void CheckAndResetEvents();
    static void ProcessEventsOnStart();
    static void ProcessEventsOnWin(const PlayPageParam& playParam, const std::string& stageName);
    static void ProcessEventsOnLose();
    static void RegisterEventAlarms();

    // -- what an event says of itself

    virtual void Init() {}
    virtual int GoalCount() const = 0;
    // Of a period that starts now.
    virtual engine::DateTime CalculateEventEndTime() const = 0;
    virtual std::string RewardTillwardWhere() const = 0;
    virtual std::vector<RewardInfo> GetRewardList() const = 0;
    // Notes that they were received; it grants nothing.
    virtual void OnClaimReward(const std::vector<RewardInfo>& rewards) = 0;
    virtual void SendClearLog(const PlayPageParam& playParam, const std::string& stageName) = 0;
    virtual void UploadData() = 0;
    virtual void RegisterAlarms() const = 0;

    // -- the period

    // Does what the record and the trusted time make due. Without such a time no period begins or ends.
    void CheckAndReset();
    virtual Status GetCurrentStatus(ProgressType type);
    bool CanClaim(ProgressType type);
    bool IsFinished(ProgressType type) { return GetCurrentStatus(type) == Status::FINISHED; }
    bool IsNormal(ProgressType type) { return GetCurrentStatus(type) == Status::NORMAL; }
    virtual bool CanEventStart() const { return IsAvailable() && !GetUserEventTimer(); }
    virtual bool IsEventOver() const;
    virtual bool NeedReset() { return GetCurrentStatus(ProgressType::Icon) == Status::NEED_RESET; }
    void OnDayChanged() override;
    // It redraws and uploads: an override resets its own state first, within a Preferences::Batch.
    virtual void ResetEvent();
    // On a day that is none of the event's, has been played or isn't known for sure, it leaves no timer.
    virtual void ResetTimer();
    // May be none. One that was set by a wrong clock counts as none.
    virtual ServerTimers::TimerPtr GetUserEventTimer() const;
    void SetUserEventTimer(engine::DateTime startTime, engine::DateTime destTime);

    // -- the counters

    virtual int GetCurrentProgress(ProgressType type) const;
    // All but Delta are held between 0 and MostCount.
    virtual void SetCurrentProgress(ProgressType type, int value);
    int DeltaCount() const override { return GetCurrentProgress(ProgressType::Delta); }
    int TotalCount() const override { return GetCurrentProgress(ProgressType::Total); }
    int IconCount() const override { return GetCurrentProgress(ProgressType::Icon); }
    int PopupCount() const override { return GetCurrentProgress(ProgressType::Popup); }
    void SetDeltaCount(int count) { SetCurrentProgress(ProgressType::Delta, count); }
    void SetTotalCount(int count) { SetCurrentProgress(ProgressType::Total, count); }
    void SetIconCount(int count) { SetCurrentProgress(ProgressType::Icon, count); }
    void SetPopupCount(int count) { SetCurrentProgress(ProgressType::Popup, count); }
    virtual bool IsClearCurrentQuest(ProgressType type) const {
        return GetCurrentProgress(type) >= GoalCount();
    }

    void UpdateProgress(int deltaCount) override;
    // Neither goes beyond the goal.
    void UpdateIconProgress() override;
    void UpdatePopupProgress() override;
    void SetProgressForCheat(int totalProgress);

    // -- a level

    virtual bool CanCollect() const;
    virtual bool CanCollectInGame(ProgressType type) { return CanCollect() && IsNormal(type); }
    // What the running level has collected. Only a win keeps it.
    int TempCountInLevel() const { return tempCountInLevel; }
    void SetTempCountInLevel(int count) { tempCountInLevel = count; }
    virtual void UpdateTempProgress(int oneDeltaCount);
    virtual void ResetProgressInLevel() { tempCountInLevel = 0; }
    // The solver's and the editor's plays may have ended without a report.
    virtual void ProcessOnStart() { ResetProgressInLevel(); }
    virtual void ProcessOnWin(const PlayPageParam& playParam, const std::string& stageName);
    virtual void ProcessOnLose() { ResetProgressInLevel(); }

    // -- its screens

    virtual bool CanShow();
    virtual bool CanShowPopup() { return CanShow(); }
    virtual bool CanShowUnlockPopup();
    virtual bool CanShowCompletePopup();
    virtual bool CanShowEndPopup();
    virtual bool CanShowClaimView(ProgressType type) { return CanClaim(type); }
    virtual bool CanAnimIcon();
    virtual bool CanAnimPopupGauge() const;

    virtual bool DidReceivedCurrentReward() const;
    virtual void SetDidReceivedCurrentReward(bool did);
    // The player has seen that the goal is reached.
    virtual bool DidCheckClearStatus() const;
    virtual void SetDidCheckClearStatus(bool did);
    virtual bool HasShowUnlockPopup() const;
    virtual void SetHasShowUnlockPopup(bool has);

    virtual std::string TimerKey() const { return TypeName() + "_TIMER_KEY"; }
    virtual std::string RewardGainCheckKey() const { return TypeName() + "_REWARD_GAIN_CHECK_KEY"; }
    virtual std::string ProgressKey(ProgressType type) const;
    virtual std::string CheckClearStatusKey() const { return TypeName() + "_DID_CHECK_CLEAR"; }
    std::string ShowUnlockPopupKey() const { return TypeName() + "_Show_UnlockPopup_KEY"; }

protected:
    using EventController::EventController;

    virtual int MostCount() const { return GoalCount(); }
    virtual std::chrono::days LongestPeriod() const = 0;
    // None for an event that the player hasn't reached, or that has no period.
    std::optional<engine::DateTime> EndOfPeriod() const;

private:
    // It isn't on the days before its last period ended, which a journey west may bring back.
    bool MayBegin() const;
    void NoteReset();
    bool IsOfWrongClock(const platform::utility::Timer& timer) const;

    int tempCountInLevel = 0;
};

}  // namespace game
