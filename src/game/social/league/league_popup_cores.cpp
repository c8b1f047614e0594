/*
 * Drives two popups, one for joining a league and one for its ranking and reward, and reports
 * their results through callbacks that the host may leave unset. The ranking popup is drawn twice:
 * at once with the outcome unknown, then again when the table has loaded and the reward has been
 * read. Claiming and closing share one request slot, so they cannot run side by side.
 */
#include "game/social/league/league_popup_cores.h"

#include "engine/core/frame_loop.h"
#include "game/social/ranking/competition/vantrell_rush_root.h"

namespace game {

using namespace engine;

// -- joining

void LeagueJoinPopupCore::OnClickContinue() {
    // A second tap during a running join is ignored, callback included.
    if (IsRunning(joining)) return;
    if (OnClickContinueButton) OnClickContinueButton();
    joining = StartRoutine(Join());
}

Task<> LeagueJoinPopupCore::Join() {
    const vantrell::JoinResultType result = co_await VantrellLeagueHelper::Join();
    if (OnReceiveJoinResult) OnReceiveJoinResult(result);
}

void LeagueJoinPopupCore::OnClickClose() const {
    if (OnClickCloseButton) OnClickCloseButton();
}

void LeagueJoinPopupCore::Describe(Fields& fields) {
    fields.Operation("OnClickContinue", [this] { OnClickContinue(); }).Operation("OnClickClose", [this] {
        OnClickClose();
    });
}

// -- the ranking

void LeaguePopupCore::Init() {
    root->Init(VantrellLeagueHelper::User());
    root->Refresh();
    myData = VantrellLeagueHelper::GetMyData();
    outcome = Outcome::Unknown;
    SetTrophyAndReward();
    SetTimer();
    SetMainButtons();
    // A reading from an earlier Init could still overwrite the outcome that was just reset.
    StopRoutine(reading);
    if (myData) reading = StartRoutine(ReadOutcome());
}

// The table brings the entry's rank and end up to date.
Task<> LeaguePopupCore::ReadOutcome() {
    co_await WaitUntil([this] { return root->IsCompleteLoading(); });
    // When the setup returns false the outcome stays Unknown, and the redraw below still brings
    // rank and end up to date.
    if (co_await rewardHolder->Setup(myData->rank))
        outcome = rewardHolder->HasReward() ? Outcome::Reward : Outcome::NoReward;
    SetTrophyAndReward();
    SetTimer();
    SetMainButtons();
}

void LeaguePopupCore::SetTrophyAndReward() {
    const bool hasReward = outcome == Outcome::Reward;
    hasRewardRoot->SetActive(myData && hasReward);
    // An unknown outcome is drawn as no reward; without an entry both roots stay hidden.
    noRewardRoot->SetActive(myData && !hasReward);
    if (myData) (hasReward ? trophyHolder : soloTrophyHolder)->Setup(myData->rank);
}

void LeaguePopupCore::SetTimer() {
    if (!myData) return timerHolder->TimerOff();
    timerHolder->SetTimer(myData->localEndTime, [this] { OnFinish(); });
}

void LeaguePopupCore::OnFinish() {
    root->Init(VantrellLeagueHelper::User());  // for the list's height
    SetMainButtons();
}

void LeaguePopupCore::SetMainButtons() {
    const bool isEnd = timerHolder->IsEnd();
    const bool isUndecided = myData && outcome == Outcome::Unknown;
    continueButton->SetActive(!isEnd);
    claimButton->SetActive(IsNeedClaim());
    // While an entry's outcome is unknown this button waits, because OnClickClose confirms a
    // league without a reward only at NoReward. Ended, with no claim needed and the outcome
    // Unknown, just the small close button shows; once it is NoReward, both do.
    closeButton->SetActive(isEnd && !IsNeedClaim() && !isUndecided);
    smallCloseButton->SetActive(!IsNeedClaim());
}

void LeaguePopupCore::ForceClickClaim() {
    if (!IsRunning(request)) request = StartRoutine(OnClickClaim());
}

Task<LeaguePopupCore::ClaimResult> LeaguePopupCore::ReceiveReward() {
    const ClaimResult result = co_await VantrellLeagueHelper::ReceiveReward();
    // The result is returned whether or not the cache was removed, so callers can still check what
    // it allows.
    if (result && result->IsAllowRemoveCacheBeforeClaim())
        co_await VantrellLeagueHelper::ConfirmAndRemoveCache();
    co_return result;
}

Task<> LeaguePopupCore::OnClickClaim() {
    root->Abandon();
    const ClaimResult result = co_await ReceiveReward();
    if (OnClickClaimButton) OnClickClaimButton(result);
}

Task<> LeaguePopupCore::OnClickClose() {
    root->Abandon();
    // A league without a reward is confirmed too, or the next one could never be joined.
    if (timerHolder->IsEnd() && outcome == Outcome::NoReward) {
        const ClaimResult result = co_await ReceiveReward();
        // Here the claim callback replaces the close callback. A missing result falls through to a
        // plain close.
        if (result && result->IsAllowRemoveCacheAfterClaim() && OnClickClaimButton)
            co_return OnClickClaimButton(result);
    }
    if (OnClickCloseButton) OnClickCloseButton();
}

void LeaguePopupCore::Describe(Fields& fields) {
    fields.Add("root", root)
        .Add("claimButton", claimButton)
        .Add("closeButton", closeButton)
        .Add("smallCloseButton", smallCloseButton)
        .Add("continueButton", continueButton)
        .Add("noRewardRoot", noRewardRoot)
        .Add("soloTrophyHolder", soloTrophyHolder)
        .Add("hasRewardRoot", hasRewardRoot)
        .Add("trophyHolder", trophyHolder)
        .Add("rewardHolder", rewardHolder)
        .Add("timerHolder", timerHolder)
        .Operation("OnClickClaim", [this] { ForceClickClaim(); })
        .Operation("OnClickClose", [this] {
            if (!IsRunning(request)) request = StartRoutine(OnClickClose());
        });
}

}  // namespace game
