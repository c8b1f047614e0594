#pragma once

#include "engine/scene/handle.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/events/collect_events.h"
#include "game/meta/events/core/ladder_event.h"
#include "ui/screen/any_value.h"

namespace game {

// The rockets, in two periods a week: each fly-away that the player makes counts towards a row of missions.
// The home passes those that are complete, and pays them at once.
class ZazoviZarerManager final : public LadderEvent,
                                 public IZazoviZarer,
                                 public foundation::Singleton<ZazoviZarerManager> {
public:
    enum class MissionType { MAKE_ROCKET, COLLECT_YELLOW_PIECE };
    static constexpr MissionType CurrentType = MissionType::MAKE_ROCKET;

    ZazoviZarerManager();

    // -- the period

    int UnlockLevel() const override { return 11; }
    bool IsAvailableDay() const override { return true; }
    engine::DateTime CalculateEventEndTime() const override {
        return Next(IsBeforeFriday() ? std::chrono::Friday : std::chrono::Monday);
    }
    bool NeedReset() override { return LadderEvent::NeedReset() || IsFinished(ProgressType::Icon); }
    // For a player who took part it only makes the end popup due.
    void ResetEvent() override;
    bool HasProgress() const { return Index() != 0 || TotalCount() >= 1; }
    bool IsShowEndPopup() const;
    void SetIsShowEndPopup(bool isDue);
    // The end popup has been shown.
    void ShowEndPopup();
    void UploadData() override;

    // -- a level

    bool CanUpdateCreateCount(const board::Entity& created) const override;
    bool CanUpdateMergeCount(const board::MergeCondition& merge) const override;
    bool CanUpdateDestroyCount(const board::Entity&) const override { return false; }
    void UpdateTempProgress(int count) override { LadderEvent::UpdateTempProgress(count); }
    void SendClearLog(const PlayPageParam&, const std::string&) override;

    // -- the missions

    void SetNextMission() override;
    // How many of the missions that were passed last are not paid yet. It outlasts a stop of the game.
    int UnpaidMissionCount() const;
    void SetUnpaidMissionCount(int count);
    bool CanClaimReward() const { return UnpaidMissionCount() > 0; }
    std::string RewardTillwardWhere() const override { return "event_zazovizarer"; }
    // Of those missions, merged by item.
    std::vector<RewardInfo> GetRewardList() const override;
    // Pays them, with a popup to which the reward flies from that object.
    engine::Task<> ShowRewardPopup(engine::Handle<engine::SceneObject> tsReward);
    void OnClaimReward(const std::vector<RewardInfo>&) override;

    // -- its screens

    std::string RelatedPopupName() const override {
        return HasProgress() ? "ZazoviZarerPopup" : "ZazoviZarerStartPopup";
    }
    bool CanShow() override { return LadderEvent::CanShow() && !IsFinished(ProgressType::Icon); }
    bool CanShowIcon() { return IsShowEndPopup() || (CanShow() && HasEverOpened()); }
    bool CanShowUnlockPopup() override { return LadderEvent::CanShowUnlockPopup() && HasEverOpened(); }
    bool CanShowEndPopup() override { return LadderEvent::CanShowEndPopup() || IsShowEndPopup(); }
    bool CanGainAnim() { return CanShow() && DeltaCount() > 0; }
    std::string GetQuestIconSpriteName() const override { return "reward_booster_rocket"; }
    // Which gift box stands for a mission with several rewards; -1 is the current one.
    int GetBoxIndex(int missionIndex = -1) const;

    void RegisterAlarms() const override;

private:
    std::chrono::days LongestPeriod() const override { return std::chrono::days(4); }
    bool CanCount() const { return CanCollect() && HasShowUnlockPopup(); }
    int PassedMissionCount() const { return TotalCount() == AllClearTotal ? Index() + 1 : Index(); }
    void PayMissions();
    engine::Task<> PayThenShow(std::string popupName, ui::AnyValue param);
    engine::Task<> PayThenShowGiftBox(engine::Handle<engine::SceneObject> tsReward);
    void SendCollectPhaseLog() const;
};

}  // namespace game
