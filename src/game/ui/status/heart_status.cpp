/*
 * Shows the lives with their timer, leads taps to the store or the inbox, and flies hearts into
 * the bar. A routine started in WhenEnabled refills the lives and redraws the bar once a second;
 * UpdateHeart does all the drawing and does nothing during a freeze or without a mediator. The
 * freeze is shared by the whole program and ends with EnableAutoUpdate, which a landing heart
 * calls as well. InitOverlay must have set the mediator before a tap is handled.
 */
#include "game/ui/status/heart_status.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/store/inventory_item.h"
#include "game/meta/popups/stores/heart_store_popup.h"
#include "game/social/team/team_tab.h"
#include "game/ui/pages/page_utility.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "game/ui/widgets/buttons/button_tweener.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "platform/time/utility/timer_manager.h"
#include "resources/pool/pool.h"
#include "services/team/team_db_controller.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;
using resources::Pool;

namespace {

// Unlike the coin bar's state this keeps no number: during a freeze the texts simply stay as last
// drawn.
struct HeartBarState : foundation::Singleton<HeartBarState> {
    Handle<HeartStatus> instance;
    bool autoUpdate = true;
};

Task<> ReturnHeartAfter(Task<> flight, Handle<SceneObject> heart) {
    co_await flight;
    // The heart is held by a handle because it may be destroyed during the flight, and then there
    // is nothing to give back.
    if (heart) Pool::AbandonImmediate(*heart);
}

// `aside` is the popup that makes room, if one does.
Task<> RunInboxFlow(Handle<ui::BasePopupHandler> aside, PopupUtility::Callback onPopupShowUpAgain) {
    using CloseParam = HeartStatus::CloseParam;
    co_await PopupUtility::HideSpuriously(aside.Get());
    const ui::AnyValue param = aside ? ui::AnyValue(aside) : ui::AnyValue();
    const CloseParam answer = co_await ui::PopupManager::ShowAsync<CloseParam>("InboxPopup", param);
    // Every other answer brings the popup back and hands over its callback. On the way to the team
    // tab it isn't shown again, and the callback is dropped.
    if (answer != CloseParam::GoToTeamTab) {
        co_await PopupUtility::ShowSpuriously(aside.Get(), std::move(onPopupShowUpAgain));
        co_return;
    }
    // If a popup made room, the utility closes it; otherwise all popups go, so that none covers
    // the tab.
    aside ? PopupUtility::CloseImmediately() : ui::PopupManager::CloseAllImmediate();
    TeamTab::GoTo();
}

Task<> RunStoreFlow(Handle<ui::BasePopupHandler> aside, PopupUtility::Callback onPopupShowUpAgain) {
    using CloseParam = HeartStatus::CloseParam;
    co_await PopupUtility::HideSpuriously(aside.Get());
    if (co_await ui::PopupManager::ShowAsync<CloseParam>(HeartStorePopup::Name) ==
        CloseParam::ShowInboxPopup) {
        // The inbox flow now has the duty to bring the popup back, so it gets the callback, and
        // this branch must not show the popup itself.
        co_await RunInboxFlow(aside, std::move(onPopupShowUpAgain));
    } else {
        co_await PopupUtility::ShowSpuriously(aside.Get(), std::move(onPopupShowUpAgain));
    }
}

}  // namespace

HeartStatus* HeartStatus::Instance() {
    return HeartBarState::Instance().instance.Get();
}

bool HeartStatus::AutoUpdate() {
    return HeartBarState::Instance().autoUpdate;
}

void HeartStatus::DisableAutoUpdate() {
    if (!Instance()) return;
    // A hidden bar still has the numbers that it was last seen with.
    Instance()->UpdateHeart();
    // Set after the redraw, since UpdateHeart returns at once when this is false.
    HeartBarState::Instance().autoUpdate = false;
}

// Sets the flag without drawing. The new numbers appear with the next UpdateHeart, which the
// routine of an active bar calls within about a second.
void HeartStatus::EnableAutoUpdate() {
    HeartBarState::Instance().autoUpdate = true;
}

void HeartStatus::InitOverlay(ui::OverlayHandler& parent, IHeartStatusMediator* mediator) {
    // Asked before the base call, while a first opening can still be told from a later one, so
    // that the pool is registered once.
    if (!IsInited()) Pool::RegisterPool(PoolingName, heartAnimBase);
    OverlayStatusHandler::InitOverlay(parent, mediator);
    HeartBarState::Instance().instance = this;
    UpdateHeart();
}

// -- taps

void HeartStatus::ToggleToBlockInteraction(HeartStatusParam param, bool willBlock) {
    statusParam = std::move(param);
    SetWillInteractButton(!willBlock);
    // UpdateHeart sets the plus sign again with each redraw; this covers the time until then, and
    // also a freeze, when it draws nothing.
    goPlusIcon->SetActive(statusParam.willShowPlus && LacksLives());
}

// False without a mediator, so a bar that isn't set up yet shows no plus sign and isn't made
// active by its lives.
bool HeartStatus::LacksLives() const {
    return Mediator() && !Mediator()->IsFull() && !Mediator()->IsInfiniteHeart();
}

// With teams there is always the inbox to go to.
bool HeartStatus::IsButtonActive() const {
    return LacksLives() || services::team::TeamDBController::Instance().IsOpen();
}

void HeartStatus::OnClickToHeartPopup() {
    // A tap ends here if the bar is blocked, or if no life is lacking and teams are closed.
    if (!WillInteractButton() || !IsButtonActive()) return Button::SilenceClick();
    foundation::ApplicationScope().Run(ProcessPopupFlow());
}

// Away from the main page the tap leads to the store alone. On it, full lives lead to the inbox
// and others to the store, from which the player can go on to the inbox. The two flows above take
// their arguments by value, so they don't depend on statusParam, which may change while they wait.
Task<> HeartStatus::ProcessPopupFlow() const {
    auto* const top = ui::PopupManager::CurrentPopup<ui::BasePopupHandler>();
    auto* const aside = statusParam.isShowPopupAboveThisPopup ? top : nullptr;
    if (!PageUtility::IsOn("MainPage"))
        return HeartStorePopup::Show(aside, aside ? statusParam.onPopupShowUpAgain : nullptr);
    return Mediator()->IsFull() ? ShowInboxPopup() : RunStoreFlow(aside, statusParam.onPopupShowUpAgain);
}

Task<> HeartStatus::ShowInboxPopup() const {
    auto* const top = ui::PopupManager::CurrentPopup<ui::BasePopupHandler>();
    return RunInboxFlow(statusParam.isShowPopupAboveThisPopup ? top : nullptr,
                        statusParam.onPopupShowUpAgain);
}

// -- lives and times

void HeartStatus::OnItemChanged(const InventoryItem& item, int) {
    if (item.id == ItemId::Heart) UpdateHeart();
}

Task<> HeartStatus::CoCountDown() {
    for (;;) {
        foundation::Guard("HeartStatus.UpdateHeart", [this] {
            // Comes first, so that the redraw shows the count after the refill. It also runs
            // during a freeze, which holds back the display and not the lives.
            if (Mediator()) Mediator()->Refill();
            UpdateHeart();
        });
        co_await Delay(1);
    }
}

// Draws one of three states. With a maximum of 5, for example, a count of 3 shows the number, the
// time and, if allowed, the plus sign; a count of 5 shows the number and the full text; unlimited
// lives show the infinity icon and the time, without a number.
void HeartStatus::UpdateHeart() {
    IHeartStatusMediator* const lives = Mediator();
    if (!AutoUpdate() || !lives) return;
    const int count = lives->GetHeart();
    const bool isInfinite = lives->IsInfiniteHeart();
    const bool isRefilling = !isInfinite && count < lives->MaxHeart();

    goCountText->SetActive(!isInfinite);
    goTimeText->SetActive(isInfinite || isRefilling);
    goInfinityIcon->SetActive(isInfinite);
    goFullText->SetActive(!isInfinite && !isRefilling);
    goPlusIcon->SetActive(isRefilling && statusParam.willShowPlus);
    statusTweener->SetEnabled(WillInteractButton() && IsButtonActive());
    txtCount->SetText(std::to_string(count));
    // With full lives the time text is off, and there is no time to write.
    if (!goTimeText->IsSwitchedOn()) return;
    const auto infiniteTimer = isInfinite ? lives->GetInfiniteHeartTimer() : nullptr;
    // Unlimited lives without a timer of their own fall back to the one for the next heart.
    UpdateDetailTextWithTimer(infiniteTimer ? infiniteTimer : lives->GetHeartTimer());
}

void HeartStatus::UpdateDetailTextWithTimer(const IHeartStatusMediator::TimerPtr& timer) {
    using platform::utility::TimerManager;
    // The format depends on the time that is left. Without a timer the old text stays.
    if (timer) txtTime->SetText(timer->DisplayByFormat(TimerManager::GetHeartTimeFormat(timer->Span())));
}

// -- flights

Task<> HeartStatus::Animate1Heart(RewardInfo rewardInfo, Start start) {
    SceneObject& heart = GetAnimHeartBase(rewardInfo, start);
    return ReturnHeartAfter(AnimateGain(heart).AsTask(), heart);
}

Task<> HeartStatus::Animate1HeartToInbox(RewardInfo rewardInfo, Start start) {
    // The reward decides the destination, not this bar. If there is none, the heart goes back to
    // the pool without a flight.
    SceneObject& heart = GetAnimHeartBase(rewardInfo, start);
    return ReturnHeartAfter(GainItemHelper::AnimateCreateAndMoveToDest(heart, rewardInfo, heart.LocalScale()),
                            heart);
}

SceneObject& HeartStatus::GetAnimHeartBase(const RewardInfo& rewardInfo, const Start& start) {
    SceneObject& heart = Pool::GetItem(PoolingName, &DrawRoot().Object());
    heart.Get<GainedRewardItem>()->Setup(rewardInfo, start.isExposeCount, start.textPos);
    heart.SetWorldPosition(start.pos);
    // A scale of 0 stands for none given. Taken literally it would keep the heart invisible,
    // because both flights grow it back to the scale set here.
    heart.SetLocalScale(start.scale == 0 ? 1 : start.scale);
    return heart;
}

Tween HeartStatus::AnimateGain(SceneObject& heart) {
    // Read before the heart is hidden, as the appearance returns to it: from a scale of 1 it goes
    // 0, 1.2, 1. The heart sets off after 0.55 seconds, lands at 1.15 and is gone at 1.35. Its
    // destination is read now, not when it sets off.
    const Vec3 startScale = heart.LocalScale();
    heart.SetLocalScale(0);
    return Sequence()
        .Append(ScaleTo(heart, startScale * 1.2f, 0.3))
        .Append(ScaleTo(heart, startScale, 0.2))
        .AppendInterval(0.05)
        .Append(MoveWorld(heart, GetDestPos(), 0.6).SetEase(Ease::InQuad))
        .Join(ScaleTo(heart, GetDestScale(), 0.6).SetEase(Ease::Linear))
        .AppendCallback([this] { OnArrived(); })
        .Append(ScaleTo(heart, 0, 0.2))
        .SetTarget(DrawRoot().Object());
}

void HeartStatus::OnArrived() {
    ShowArrival("all_collect");
    // Must come before the redraw, which would otherwise return early and leave the old count. So
    // the number changes at the moment the heart lands.
    EnableAutoUpdate();
    UpdateHeart();
}

Vec3 HeartStatus::GetDestPos() const {
    return heartDestPos->WorldPosition();
}

Vec3 HeartStatus::GetDestScale() const {
    return heartDestPos->LocalScale();
}

void HeartStatus::WhenEnabled() {
    OverlayStatusHandler::WhenEnabled();
    StartRoutine(CoCountDown());
}

void HeartStatus::Describe(Fields& fields) {
    OverlayStatusHandler::Describe(fields);
    fields.Add("txtTime", txtTime)
        .Add("txtCount", txtCount)
        .Add("goCountText", goCountText)
        .Add("goTimeText", goTimeText)
        .Add("goInfinityIcon", goInfinityIcon)
        .Add("goFullText", goFullText)
        .Add("heartDestPos", heartDestPos)
        .Add("heartAnimBase", heartAnimBase)
        .Operation("OnClickToHeartPopup", [this] { OnClickToHeartPopup(); });
}

}  // namespace game
