#pragma once

#include "game/social/league/league_table_view.h"
#include "game/social/ranking/competition/gain_reward_popup_core.h"
#include "game/social/ranking/device_timer_holder.h"

// The contents of the league's popups. A host puts one into a popup, sets its callbacks and closes it. None
// calls back once it is gone, and each takes one request at a time.
namespace game {

class VantrellRushRoot;

class LeagueJoinPopupCore final : public engine::Component {
public:
    // Before the join.
    std::function<void()> OnClickContinueButton;
    // Also for one that has failed.
    std::function<void(vantrell::JoinResultType)> OnReceiveJoinResult;
    std::function<void()> OnClickCloseButton;

    void Describe(engine::Fields& fields) override;

private:
    void OnClickContinue();
    void OnClickClose() const;
    engine::Task<> Join();

    engine::RoutineId joining = 0;
};

using LeagueGainRewardPopupCore = GainRewardPopupCore<VantrellLeagueHelper>;

// The ranking, the player's trophy and the time left.
class LeaguePopupCore final : public engine::Component {
public:
    using ClaimResult = LeagueGainRewardPopupCore::Result;

    // Whatever the service has answered. A success is for a LeagueGainRewardPopupCore to confirm.
    std::function<void(const ClaimResult&)> OnClickClaimButton;
    std::function<void()> OnClickCloseButton;

    void Init();
    bool IsNeedClaim() const { return timerHolder->IsEnd() && outcome == Outcome::Reward; }
    void ForceClickClaim();

    void Describe(engine::Fields& fields) override;

private:
    // What the player's rank wins; known once the table and the rewards have been read.
    enum class Outcome { Unknown, Reward, NoReward };

    engine::Task<> ReadOutcome();
    void SetTrophyAndReward();
    void SetTimer();
    void OnFinish();
    void SetMainButtons();

    engine::Task<ClaimResult> ReceiveReward();
    engine::Task<> OnClickClaim();
    engine::Task<> OnClickClose();

    VantrellRushRoot* root = nullptr;
    engine::SceneObject* claimButton = nullptr;
    engine::SceneObject* closeButton = nullptr;
    engine::SceneObject* smallCloseButton = nullptr;
    engine::SceneObject* continueButton = nullptr;
    engine::SceneObject* noRewardRoot = nullptr;
    LeagueTrophyHolder* soloTrophyHolder = nullptr;
    engine::SceneObject* hasRewardRoot = nullptr;
    LeagueTrophyHolder* trophyHolder = nullptr;
    LeagueRewardHolder* rewardHolder = nullptr;
    LeagueTimerHolder* timerHolder = nullptr;

    vantrell::SharedMyData myData;
    Outcome outcome = Outcome::Unknown;
    engine::RoutineId reading = 0, request = 0;
};

}  // namespace game
