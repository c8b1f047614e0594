#pragma once

#include "game/social/league/vantrell_league_helper.h"
#include "game/social/ranking/competition/trophy_holder.h"
#include "game/social/ranking/device_timer_holder.h"

namespace game {

// The way into the league: open, running with rank and time, or to be claimed. It is hidden while it
// refreshes, and while there is no league. Its host says what a tap opens.
class LeagueButton final : public engine::Component {
public:
    enum class State { None = -1, Joinable, InProgress, Finished, Claim };

    std::function<void()> ShowLeaguePopup, ShowLeagueJoinPopup;

    // It does so by itself after a join, a submission and at the end; the host asks when a popup has closed.
    void RefreshBackground();
    State ButtonState() const { return buttonState; }

    void WhenStarted() override;
    void WhenDestroyed() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Refresh();
    void InitializeBeforeDraw();
    void DrawInProgress(const vantrell::VantrellMyData& myData);
    void DrawJoinable();
    void DrawClaim();
    void OnReceiveJoinResponse(vantrell::JoinResultType joinResult);
    void OnClickButton() const;

    LeagueTrophyHolder* trophyHolder = nullptr;
    LeagueTimerHolder* timerHolder = nullptr;
    engine::SceneObject* timerRoot = nullptr;
    engine::SceneObject* labelRoot = nullptr;
    engine::TextLabel* labelText = nullptr;
    engine::SceneObject* gainTf = nullptr;  // may be none

    State buttonState = State::None;
    std::vector<engine::Subscription> notifications;
    // No routine: that would end as the button hides.
    engine::Task<> refreshing;
};

}  // namespace game
