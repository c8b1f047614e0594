/*
 * Runs the pass popup from entry to exit. OnWillEnter refreshes the data, settles which AnimType
 * is due and sets the parts up at the Popup progress; OnDidEnter then starts Anim, which plays the
 * flow for that type towards the Total progress. The type lives in a singleton, so that rows can
 * ask LooksLocked and LooksUnreached while they draw themselves. A flow therefore has to clear the
 * type at the right moment: too early and the old look is lost before it is animated, too late and
 * the rows still draw it afterwards.
 */
#include "game/meta/pass/track/premium_pass_popup.h"

#include "engine/core/tasks/waits.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/pass/popups/season_popups.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/pass/track/premium_pass_popup_activate_button.h"
#include "game/meta/pass/track/premium_pass_popup_gauge.h"
#include "game/meta/pass/track/premium_pass_popup_lock_line.h"
#include "game/meta/pass/track/premium_pass_popup_steps_area_handler.h"
#include "game/meta/pass/track/premium_pass_popup_unlock.h"
#include "game/ui/widgets/popups/top_button_canvas_on_popup.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

namespace {

struct PassPopupState : foundation::Singleton<PassPopupState> {
    PremiumPassPopup::AnimType animTypeNow = PremiumPassPopup::AnimType::None;
};

}  // namespace

PremiumPassPopup::AnimType PremiumPassPopup::AnimTypeNow() {
    return PassPopupState::Instance().animTypeNow;
}

void PremiumPassPopup::SetAnimTypeNow(AnimType animType) {
    PassPopupState::Instance().animTypeNow = animType;
}

bool PremiumPassPopup::LooksLocked() {
    return !PremiumPassHelper::IsPremiumUser() || AnimTypeNow() == AnimType::Purchase;
}

// With Popup at step 3 and Total at step 5, row 4 looks unreached during TierUnlock, since 3 < 4.
// Once the type is cleared the test is 5 < 4, and the same row looks reached.
bool PremiumPassPopup::LooksUnreached(int stepIndex) {
    const bool lags = AnimTypeNow() == AnimType::TierUnlock;
    return PremiumPassHelper::GetStepIndex(lags ? ProgressType::Popup : ProgressType::Total) < stepIndex;
}

PremiumPassPopup* PremiumPassPopup::OnTop() {
    return ui::PopupManager::CurrentPopup<PremiumPassPopup>();
}

ui::TableView& PremiumPassPopup::TableView() const {
    return stepsArea->TableView();
}

// -- coming and going

void PremiumPassPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    // hasView becomes true only if there is a current step for the Popup progress. While it is
    // false the parts are not set up, so OnDidEnter starts no flow and OnDidLeave has nothing to
    // undo.
    hasView = foundation::Guard("ForceRefreshData", [] {
        PremiumPassHelper::ForceRefreshData();
        return PremiumPassHelper::GetCurrentStep(ProgressType::Popup) != nullptr;
    });
    if (!hasView) {
        return foundation::Debugger::Warning(
            "[PremiumPassPopup] Failed to refresh PremiumPass data. Aborting OnWillEnter.");
    }
    PremiumPassHelper::OnEnterPopup();

    // A type asked for by the opener wins over a tier unlock that is due. If neither applies, the
    // stored type stands, so a Purchase flow that was cut off before its end can still play. This
    // has to be settled before the list and the other parts are set up, because rows read the type
    // in their Init.
    if (const AnimType asked = param.Or(AnimType::None); asked != AnimType::None) {
        SetAnimTypeNow(asked);
    } else if (PremiumPassHelper::CanAnimPopupUpgradeTier()) {
        SetAnimTypeNow(AnimType::TierUnlock);
    }
    stepsArea->Initialize(DrawRootRect()->Size().x);
    ScreenLockBeforeAnim();
    InitView();
}

void PremiumPassPopup::ScreenLockBeforeAnim() {
    // Holds input from entry until Anim takes over. With None nothing is held, so the player can
    // leave while the gauge is counting.
    if (AnimTypeNow() != AnimType::None) inputHold.emplace();
}

void PremiumPassPopup::InitView() {
    premiumUnlock->SetCanvasLayer(*DrawRoot());
    premiumUnlock->Object().SetActive(false);
    topCanvas->SetLayer();
    title->SetText(PremiumPassHelper::CurrentPlayingSeasonalUIData().title);
    // If there is no timer, the holder is not started. When the time runs out, the offer can no
    // longer be pressed.
    if (const auto timer = PremiumPassHelper::Timer())
        timerHolder->StartTimer(*timer, [this] { activateButton->Close(); });

    // The parts start from the Popup step even if Total is already further on; closing that gap is
    // the work of Anim.
    const int shown = PremiumPassHelper::GetStepIndex(ProgressType::Popup);
    stepsArea->InitPos(shown);
    if (AnimTypeNow() == AnimType::Tutorial) stepsArea->FocusWhenTutorial();
    PlaceLockLine(shown);
    gauge->Init(shown, *PremiumPassHelper::GetStep(shown));
    activateButton->Init();
}

bool PremiumPassPopup::PlaceLockLine(int stepIndex) {
    const bool hasLine = !PremiumPassHelper::GetStep(stepIndex)->IsSpecialReward();
    lockLine->SetActive(hasLine);
    if (hasLine) lockLine->SetPos(stepIndex, stepsArea->StepHeight());
    return hasLine;
}

void PremiumPassPopup::OnDidEnter(const ui::AnyValue&) {
    if (hasView) StartRoutine(Anim());
}

void PremiumPassPopup::OnWillLeave() {
    topCanvas->Object().SetActive(false);
}

void PremiumPassPopup::OnDidLeave() {
    if (!hasView) return;
    stepsArea->UnInitialize();
    // True here only if the player left during AnimGauge in the None flow. The progress is then
    // marked as shown now, as Anim won't get to do it. Anim clears the flag before its own call,
    // so the two never both report the same count.
    if (std::exchange(isCountingUp, false)) PremiumPassHelper::OnAfterPopupProgressAnim();
    LogHelper::RemoveChanceProcessIfExist(
        PremiumPassHelper::GetCommonLogWhere(PremiumPassBuyPlaceType::MainPopup));
    PremiumPassHelper::OnLeavePopup();
}

// -- flows

Task<> PremiumPassPopup::Anim() {
    // The tutorial needs the player's taps; any other flow takes the hold over, and ends it however it ends.
    std::optional<ui::ScreenMultiLock> hold;
    // The new hold is taken before the old one is dropped, which leaves no gap between them for a
    // tap.
    if (inputHold && AnimTypeNow() != AnimType::Tutorial) hold.emplace();
    inputHold.reset();

    switch (AnimTypeNow()) {
        case AnimType::None:
            // Equal counts mean that the gauge already shows the real progress.
            if (PremiumPassHelper::PopupCount() == PremiumPassHelper::TotalCount()) break;
            isCountingUp = true;
            co_await AnimGauge();
            isCountingUp = false;
            PremiumPassHelper::OnAfterPopupProgressAnim();
            break;
        case AnimType::TierUnlock:
            // The gauge runs up to the real progress first, and the rows follow. The progress is
            // not reported as shown until late in AnimTierUnlock, so the two indexes still differ
            // when they are read here.
            co_await AnimGauge();
            co_await AnimTierUnlock(PremiumPassHelper::GetStepIndex(ProgressType::Popup),
                                    PremiumPassHelper::GetStepIndex(ProgressType::Total));
            stepsArea->RefreshView();
            break;
        case AnimType::Purchase:
            co_await AnimPremiumUnlock();
            break;
        case AnimType::Tutorial:
            co_await AnimTutorial();
            break;
    }
}

Task<> PremiumPassPopup::AnimGauge() {
    return gauge->AnimProgressUI();
}

// Moves the mark from the old step to the new one: the old line opens, the list scrolls, and the
// line closes again at destIndex. Only after that is the progress reported as shown and the two
// rows given their new states.
Task<> PremiumPassPopup::AnimTierUnlock(int startIndex, int destIndex) {
    co_await Delay(0.1);
    stepsArea->AnimTierComplete(startIndex, destIndex);
    const bool fromSpecial = PremiumPassHelper::IsSpecialReward(ProgressType::Popup);
    // The special reward has no lock line to open. A wait as long as the rows' fade of their
    // dimming, 0.66, stands in for it.
    if (fromSpecial) {
        co_await Delay(0.66);
    } else {
        co_await lockLine->AnimUnlock();
    }
    // From here LooksUnreached goes by the Total progress, so a row that gets its Init during the
    // scroll appears without dimming if the player has reached it.
    SetAnimTypeNow(AnimType::None);
    if (!fromSpecial) co_await stepsArea->AnimScrollMove(destIndex);
    // AnimLock waits for a call from the line's own animation, so it is played only when the line
    // was made active.
    if (PlaceLockLine(destIndex)) co_await lockLine->AnimLock();

    PremiumPassHelper::OnAfterPopupProgressAnim();
    stepsArea->AnimPrevStep(startIndex, destIndex);
    stepsArea->AnimTierUnlock(destIndex);
    co_await Delay(0.5);
}

Task<> PremiumPassPopup::AnimPremiumUnlock() {
    premiumUnlock->Object().SetActive(true);
    co_await premiumUnlock->AnimPremiumUnlock();
    premiumUnlock->Object().SetActive(false);
    // Before the rows change, so that they choose their open look.
    SetAnimTypeNow(AnimType::None);
    stepsArea->AnimPremiumUnlock();
    // The rows wait 0.5 before they change their state, so the flow, and the input hold with it,
    // lasts beyond that change.
    co_await Delay(1);
}

Task<> PremiumPassPopup::AnimTutorial() {
    using Tutorial = PremiumPassPopupTutorialHandler;
    co_await Tutorial::Tutorial1(TableView());
    co_await Tutorial::Tutorial2(*gauge, OnClickInfoButton);
    co_await Tutorial::Tutorial3(TableView(), *activateButton, OnClickActivateButton);
    // Cleared only after the third part, so a tutorial that is cut off earlier leaves its type
    // stored.
    SetAnimTypeNow(AnimType::None);
}

// -- buttons

void PremiumPassPopup::OnClickActivateButton() {
    if (OnTop()) foundation::ApplicationScope().Run(TryPurchase());
}

Task<> PremiumPassPopup::TryPurchase() {
    const PremiumPassPopupCloseParam answer =
        co_await PremiumPassHelper::ProcessTryPurchase(PremiumPassBuyPlaceType::MainPopup);
    // Any other answer leaves the popup open. A purchase is handed on as the close parameter.
    if (answer.IsPurchase()) ui::PopupManager::CloseByName(Name, answer);
}

void PremiumPassPopup::OnClickInfoButton() {
    foundation::ApplicationScope().Run(ShowInfoPopup());
}

Task<> PremiumPassPopup::ShowInfoPopup() {
    co_await ui::PopupManager::ShowAsync(PremiumPassInfoPopup::Name);
}

void PremiumPassPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("topCanvas", topCanvas)
        .Add("stepsArea", stepsArea)
        .Add("lockLine", lockLine)
        .Add("gauge", gauge)
        .Add("activateButton", activateButton)
        .Add("timerHolder", timerHolder)
        .Add("premiumUnlock", premiumUnlock)
        .Add("title", title)
        .Operation("OnClickActivateButton", OnClickActivateButton)
        .Operation("OnClickInfoButton", OnClickInfoButton);
}

}  // namespace game
