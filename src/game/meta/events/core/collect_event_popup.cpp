/*
 * Runs the popup of a collect event from its opening to the claim of its reward. Entering brings
 * the counts up to date and draws them, and the gauge is animated once the popup has entered. The
 * event's status decides which buttons show and whether the popup can be closed without claiming.
 * Leaving resets an event that is over, so whatever must outlive the reset is written before the
 * popup closes.
 */
#include "game/meta/events/core/collect_event_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/meta/economy/rewards/reward_param.h"
#include "game/play/popups/entry/play_buttons_holder.h"
#include "game/startup/newest_game.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/rewards/reward_chest_data.h"
#include "game/ui/title_holder.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "ui/effects/click_sound.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace game {

void CollectEventPopup::WhenCreated() {
    if (claimButton) clicks.push_back(claimButton->OnClick([this] { OnClickClaim(); }));
    if (continueButton) clicks.push_back(continueButton->OnClick([this] { OnClickClose(); }));
}

void CollectEventPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    CollectEventController& event = TargetEvent();
    // Any first opening counts as the unlock popup having been shown, and only that one uploads
    // for it.
    if (!event.HasShowUnlockPopup()) {
        event.SetHasShowUnlockPopup(true);
        event.UploadData();
    }
    // Comes before Redraw, which draws the gauge from the popup count.
    if (IsEventEndPopup()) TakeInEnd();
    Redraw();
}

void CollectEventPopup::TakeInEnd() {
    CollectEventController& event = TargetEvent();
    event.UpdateIconProgress();
    // An event that ended without its goal shows its final count at once. With a reward waiting,
    // the popup count is left as it is, so the gauge may still have something to count up.
    if (event.IsFinished(ProgressType::Total)) event.UpdatePopupProgress();
}

void CollectEventPopup::OnDidEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnDidEnter(param);
    Anim();
}

void CollectEventPopup::Anim() {
    if (TargetEvent().CanAnimPopupGauge()) StartRoutine(CountUp());
}

// It may pay what was passed.
engine::Task<> CollectEventPopup::CountUp() {
    co_await NewestGame::AwaitBeforeGift();
    co_await AnimUpdateGauge();
}

void CollectEventPopup::OnWillLeave() {
    BasePopupHandler::OnWillLeave();
    BubbleHelper::Instance().UnInit();
    // A popup that was closed over the player's head comes again: the reset would drop the reward that waits.
    const bool comesAgain = NewestGame::IsLeadingHome() || TargetEvent().CanClaim(ProgressType::Total);
    // A plain look at a running event resets nothing. After a claim the reset happens here too, as
    // OnClaimReward has run before the close.
    if (IsEventEndPopup() && !comesAgain) TargetEvent().ResetEvent();
}

// -- what it shows

void CollectEventPopup::Redraw() {
    CollectEventController& event = TargetEvent();
    if (event.CanClaim(ProgressType::Total)) {
        event.SetDidCheckClearStatus(true);
        event.UploadData();
    }
    // Asked again at each redraw, since the goal may be reached or the reward received while the
    // popup is open.
    MustPressClaim();
    SetButtons();
    SetFillAmount(event.PopupCount(), event.GoalCount());
    if (timerHolder) SetTimer();
    if (titleHolder) SetTitle();
}

void CollectEventPopup::SetButtons() {
    CollectEventController& event = TargetEvent();
    const bool claims = event.CanShowClaimView(ProgressType::Total);
    // At most one of the three buttons shows: a claim rules out the other two, and play is left
    // for an event that neither claims nor is finished. The close button follows CanClaim instead,
    // so that a waiting reward can't be passed by.
    const bool continues = !claims && event.IsFinished(ProgressType::Total);
    if (claimButton) claimButton->Object().SetActive(claims);
    if (continueButton) continueButton->Object().SetActive(continues);
    if (playButton) playButton->Object().SetActive(!claims && !continues);
    closeButton->Object().SetActive(!event.CanClaim(ProgressType::Total));
}

void CollectEventPopup::SetTimer() {
    const auto timer = TargetEvent().GetUserEventTimer();
    if (!timer) return;
    // Once the event is over the timer gets no callback; otherwise the redraw in ShowEnd could
    // start ShowEnd anew.
    if (IsEventEndPopup()) return timerHolder->StartTimer(*timer);
    timerHolder->StartTimer(*timer, [this] { StartRoutine(ShowEnd()); });
}

// The event ends before his eyes. What is being counted comes to its end first.
engine::Task<> CollectEventPopup::ShowEnd() {
    // The timer's callback alone isn't enough: the event must itself say that it is over, as
    // TakeInEnd and Redraw ask for its status.
    co_await engine::WaitUntil([this] { return IsEventEndPopup() && !ui::ScreenMultiLock::IsLock(); });
    TakeInEnd();
    Redraw();
}

// -- its buttons

void CollectEventPopup::OnClickCurtain() {
    if (!CanEscape()) return;
    ui::PlayClick();
    OnClickClose();
}

void CollectEventPopup::OnClickClose() {
    // With a play button the close goes through its holder, which is told that play was not
    // chosen.
    if (playButton) return playButton->ClosePopupWithPlayButtonResult(false);
    ui::PopupManager::Close();
}

void CollectEventPopup::OnClickClaim() {
    // Drops a press while popups change or another lies on top, so a second tap can't start a
    // second claim under the chest.
    if (ui::PopupManager::IsChanging() || ui::PopupManager::CurrentPopup() != this) return;
    foundation::ApplicationScope().Run(Claim());
}

engine::Task<> CollectEventPopup::Claim() {
    const engine::Handle<CollectEventPopup> popup = this;
    CollectEventController& event = TargetEvent();
    // Taken once, so that the chest, the owed rewards, the event's note and the result of the
    // popup all name the same rewards.
    const std::vector<RewardInfo> rewards = event.GetRewardList();
    co_await ui::PopupManager::ShowAsync(
        RewardChestPopupName(),
        RewardChestData(HeadChestSpriteName(), HeadOpenChestSpriteName(), BodyChestSpriteName(), rewards));
    // If the popup went away while the chest was open, nothing has been written yet: the reward is
    // neither owed nor noted as received.
    if (!popup) co_return;
    {
        // Puts the debt and the note of receipt into one write, so that neither is stored without
        // the other. The batch ends before the popup closes.
        const engine::Preferences::Batch oneWrite;
        OwedRewards::Add(event.RewardTillwardWhere(), rewards);
        event.OnClaimReward(rewards);
    }
    ui::PopupManager::Close(
        RewardParam(rewards, event.RewardTillwardWhere(), RewardParam::Type::EventReward));
}

void CollectEventPopup::Describe(engine::Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("titleHolder", titleHolder)
        .Add("timerHolder", timerHolder)
        .Add("closeButton", closeButton)
        .Add("claimButton", claimButton)
        .Add("continueButton", continueButton)
        .Add("playButton", playButton);
}

}  // namespace game
