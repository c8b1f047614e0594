/*
 * Decides from the player's league entry, or failing that from the ranking open for joining, what
 * the button shows. Each refresh first resets and hides it, then awaits the data and shows it
 * again if there is something to offer. Join and submission notices, and the end of the countdown,
 * start a new refresh through RefreshBackground.
 */
#include "game/social/league/league_button.h"

#include "foundation/diagnostics/debugger.h"

namespace game {

using namespace engine;
using foundation::Debugger;

void LeagueButton::WhenStarted() {
    notifications = {
        VantrellLeagueHelper::OnReceiveJoinResponse().Add(
            [this](auto result) { OnReceiveJoinResponse(result); }),
        VantrellLeagueHelper::OnReceiveSubmitResponse().Add([this](const auto&) { RefreshBackground(); }),
    };
    RefreshBackground();
}

void LeagueButton::WhenDestroyed() {
    // Notices stop first, so none can start another refresh after the running one is dropped.
    notifications.clear();
    refreshing = {};
}

void LeagueButton::OnReceiveJoinResponse(vantrell::JoinResultType joinResult) {
    using enum vantrell::JoinResultType;
    if (joinResult == Success || joinResult == AlreadyJoined) RefreshBackground();
}

void LeagueButton::RefreshBackground() {
    // Takes the place of the task held before, so one refresh at a time is kept.
    refreshing = Refresh();
}

Task<> LeagueButton::Refresh() {
    InitializeBeforeDraw();
    if (const vantrell::SharedMyData myData = co_await VantrellLeagueHelper::GetMyDataAsync()) {
        Object().SetActive(true);
        // A countdown that is over would call for the next refresh at once, without end.
        co_return VantrellLeagueHelper::HasEnded(*myData) ? DrawClaim() : DrawInProgress(*myData);
    }
    co_await VantrellLeagueHelper::Reward().PayLost();
    const auto ranking = co_await VantrellLeagueHelper::GetTargetRanking();
    // The button stays hidden, as InitializeBeforeDraw left it.
    if (!ranking || !ranking->isJoinable) co_return;
    Object().SetActive(true);
    DrawJoinable();
}

// The draw methods change just what differs from this state: DrawClaim, for one, relies on the
// timer being off and the label on.
void LeagueButton::InitializeBeforeDraw() {
    if (gainTf) gainTf->SetActive(false);
    buttonState = State::None;
    Object().SetActive(false);
    timerRoot->SetActive(false);
    labelRoot->SetActive(true);
}

void LeagueButton::DrawInProgress(const vantrell::VantrellMyData& myData) {
    Debugger::Log("DerezUdavad button status: normal");
    buttonState = State::InProgress;
    timerRoot->SetActive(true);
    labelRoot->SetActive(false);
    trophyHolder->Setup(myData.rank);
    timerHolder->SetTimer(myData.localEndTime, [this] { RefreshBackground(); });
}

void LeagueButton::DrawJoinable() {
    Debugger::Log("DerezUdavad button status: joinable");
    buttonState = State::Joinable;
    labelText->SetText("OPEN!");
    trophyHolder->Setup(-1);
}

void LeagueButton::DrawClaim() {
    Debugger::Log("DerezUdavad button status: claim");
    buttonState = State::Claim;
    labelText->SetText("Claim!");
}

void LeagueButton::OnClickButton() const {
    const bool joins = buttonState == State::Joinable;
    Debugger::Log(joins ? "Show LeagueJoinPopup" : "Show LeaguePopup");
    // In any state but Joinable a tap opens the league popup, and a host that set no function gets
    // no call.
    if (const auto& show = joins ? ShowLeagueJoinPopup : ShowLeaguePopup) show();
}

void LeagueButton::Describe(Fields& fields) {
    fields.Add("trophyHolder", trophyHolder)
        .Add("timerHolder", timerHolder)
        .Add("timerRoot", timerRoot)
        .Add("labelRoot", labelRoot)
        .Add("labelText", labelText)
        .Add("gainTf", gainTf)
        .Operation("OnClickButton", [this] { OnClickButton(); });
}

}  // namespace game
