/*
 * Runs the pass's popup sequences as coroutines: the opening, the purchase, what follows an
 * activation, and the season's end. A flow waits for a popup to close, reads its answer, and asks
 * its gate again before it pays. Rewards are recorded as claimed before the popup that presents
 * them opens, so closing the app there loses nothing. A purchase takes two steps: Buy or a gift
 * sets the premium flag through Activate, and ProcessAfterPurchase later shows the result and pays
 * the start reward. The end flow finishes by reserving the reset, which it does only once nothing
 * is owed.
 */
#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/screens/frozen_bars.h"
#include "game/meta/pass/popups/activation_popups.h"
#include "game/meta/pass/popups/last_reward_popup.h"
#include "game/meta/pass/popups/season_popups.h"
#include "game/meta/pass/premium_pass_controller.h"
#include "game/meta/pass/track/premium_pass_popup.h"
#include "game/meta/shop/offers/bundle_item_manager.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "game/ui/rewards/iap_reward_popup.h"
#include "platform/time/client_time.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace game {
namespace {

using engine::Task;
using CloseParam = PremiumPassPopupCloseParam;
using Place = PremiumPassBuyPlaceType;

// A popup that is still closing would have this one refused, and the flow would take it for seen.
Task<ui::AnyValue> ShowInTurn(const char* popupName, ui::AnyValue param = {}) {
    co_await ui::PopupManager::WaitWhileChanging();
    co_return co_await ui::PopupManager::ShowAsync(popupName, std::move(param));
}

std::string PurchaseEventName(Place place) {
    switch (place) {
        case Place::Shop:
            return "Shop";
        case Place::ShopPopup:
            return "Shop_popup";
        case Place::ContinueBanner:
            return "Continue";
        case Place::HeartStoreBanner:
            return "life";
        // The main popup has no event name of its own and leaves the switch for the common log
        // key.
        case Place::MainPopup:
            break;
    }
    return PremiumPassController::GetCommonLogWhere(place);
}

}  // namespace

// ProcessTryPurchase and Buy both take their log key from here, so the chance that one opens and
// the purchase that the other makes are logged under the same place. The two banner places share
// the last line.
std::string PremiumPassController::GetCommonLogWhere(Place place) {
    if (place == Place::MainPopup) return BundleItemManager::GetChanceLoggerKey(BundleId);
    if (place == Place::Shop || place == Place::ShopPopup) return TillwardWhere::Shop;
    return fmt::format(TillwardWhere::BannerFormat, BundleItemManager::GetLogName(BundleId));
}

// -- the start

Task<std::optional<CloseParam>> PremiumPassController::ProcessStart() {
    using AnimType = PremiumPassPopup::AnimType;
    co_await ShowInTurn(PremiumPassOpenPopup::Name);
    SendLog("Unlock");
    myUserData.hasEverExposedStartPopup = true;
    // The old value picks the animation below: false gives the tutorial, true gives none. The new
    // value is saved before that popup opens, so a tutorial that is cut short is not started again
    // from here.
    const bool knowsTutorial = std::exchange(myUserData.hasEverSeenTutorial, true);
    Save();

    LogHelper::CreateChanceLoggerIfNotExist(GetCommonLogWhere(Place::MainPopup),
                                            LogHelper::How::EVENT_EXPOSURE);
    const ui::AnyValue answer =
        co_await ShowInTurn(PremiumPassPopup::Name, knowsTutorial ? AnimType::None : AnimType::Tutorial);
    // An answer of another type, or none, becomes nullopt, which the caller can tell apart from a
    // real close parameter.
    if (const auto* const closeParam = answer.As<CloseParam>()) co_return *closeParam;
    co_return std::nullopt;
}

// Not a coroutine itself: it hands the chosen flow's task to the caller, who has to await it.
Task<> PremiumPassController::ProcessWithMainPopupCloseParam(CloseParam closeParam) {
    if (closeParam.IsPurchase()) return ProcessAfterPurchase();
    if (closeParam.type == CloseParam::Type::SpecialReward) return ShowSpecialRewardPopupIfCan();
    return {};
}

// -- the activation

Task<CloseParam> PremiumPassController::ProcessTryPurchase(Place place) {
    if (!CheckOnSale()) co_return CloseParam();
    const std::string where = GetCommonLogWhere(place);
    const bool isContinue = place == Place::ContinueBanner;
    // Opens a log entry that both ways out below must settle: removed when nothing was bought,
    // ended with "success" otherwise.
    LogHelper::ChanceClassification(where, LogHelper::Classification::IAP, BundleId);
    const ui::AnyValue closed = co_await ShowInTurn(PremiumPassPurchasePopup::Name,
                                                    PremiumPassPurchasePopup::Param{place, isContinue});
    const CloseParam answer = closed.Or<CloseParam>();
    if (!answer.IsPurchase()) {
        LogHelper::RemoveChanceProcessIfExist(where);
        co_return answer;
    }
    LogHelper::EndChanceProcessIfExist(where, "success");
    co_await ShowInTurn(PremiumPassPurchaseSuccessPopup::Name, isContinue);
    co_return answer;
}

// The offer may have stood open over the season's end.
bool PremiumPassController::CheckOnSale() const {
    // Has to come first: CanShowBundle is also false without levels left, and the player would be
    // told that the offer had expired.
    if (!AreLevelsLeft()) {
        ui::ToastMessageSystem::Instance().ShowMessage("New levels are coming soon!");
        return false;
    }
    if (CanShowBundle() && platform::ClientTime::GetTrustedTime()) return true;
    // If the bundle can still be shown, only the trusted time was lacking, so the network is
    // named; otherwise the offer is over.
    ui::ToastMessageSystem::Instance().ShowMessage(CanShowBundle() ? ui::MessageType::NetworkIsUnstable
                                                                   : ui::MessageType::Expired);
    return false;
}

Task<bool> PremiumPassController::Buy(Place place) {
    if (!co_await StoreSystem::AwaitOwnGame()) co_return false;
    // An active track reports success without a second charge. It is asked after the wait above,
    // during which the track may have been activated.
    if (IsPlaying() && IsPremiumUser()) co_return true;
    if (!CheckOnSale()) co_return false;
    // A purchase like any other: it ends the ads, and makes the player a payer.
    const auto activate = [this, place](bool isBought) {
        if (isBought) OnPurchase(place);
    };
    // The store's own animation and success popup are off because the pass shows its own in
    // ProcessTryPurchase and ProcessAfterPurchase.
    co_return co_await StoreSystem::BuyItem(StoreData::FindShopItem(BundleId), GetCommonLogWhere(place),
                                            activate, GainAnimation::No, SuccessPopup::No);
}

void PremiumPassController::OnPurchase(Place place) {
    const engine::Preferences::Batch oneWrite;
    SendLog("Purchase", {PurchaseEventName(place)});
    Activate();
}

void PremiumPassController::OnGift() {
    // The flag for the next season is set in two cases: the track is already active, or no season
    // is running.
    if (IsRunning() && !IsPremiumUser()) return Activate();
    myUserData.hasPaidForNextSeason = true;
    Save();
}

// Shared by purchase and gift, and a gift comes without an outer batch, hence the one here. The
// premium start reward is not paid at this point; it stays due until ShowPremiumStartRewards or
// the season's last claim.
void PremiumPassController::Activate() {
    const engine::Preferences::Batch oneWrite;
    myUserData.isPremiumUser = true;
    CheckMaxHeartValue();
    HeartManager::Instance().SetMaxHeartStatus("premiumpass_buy");
    Save();
}

Task<> PremiumPassController::ProcessAfterPurchase() {
    if (isProcessingAfterPurchase || !CanProcessPurchase()) co_return;
    // Stays raised across all the waits below, so a second caller returns at once instead of
    // queueing the same popups.
    const engine::RaisedFlag running(isProcessingAfterPurchase);
    co_await ShowInTurn(PremiumPassGainPopup::Name);
    if (!CanProcessPurchase()) co_return;
    co_await ShowPremiumStartRewards();

    const ui::AnyValue answer =
        co_await ShowInTurn(PremiumPassPopup::Name, PremiumPassPopup::AnimType::Purchase);
    if (answer.Or<CloseParam>().type == CloseParam::Type::SpecialReward)
        co_await ShowSpecialRewardPopupIfCan();
}

Task<> PremiumPassController::ShowPremiumStartRewards() {
    // Must be read before the claim below, after which CanGetStartReward is false and the list
    // would be empty. If the reward was claimed earlier, only the hearts are shown.
    Rewards shown = CanGetStartReward(StepType::Premium) ? GetStartRewardInfos(StepType::Premium) : Rewards();
    // Only shown: the activation has filled them.
    shown.push_back(RewardInfo::Heart(MaxHeart));

    const FrozenBars frozen;
    {
        // The inner braces close the batch before the wait, so the claim and the seen flag are
        // written together and are not held back while the popup is open.
        const engine::Preferences::Batch oneWrite;
        OnClaimStartReward(StepType::Premium);
        myUserData.hasEverSeenPurchaseFlow = true;
        Save();
    }
    co_await IapRewardPopup::Show(shown);
}

// -- the end

Task<> PremiumPassController::ProcessEnd() {
    // The index is logged as a number from 1, so index 4 becomes 5. The two empty values keep the
    // premium flag in fourth place, where the claim events have it too.
    SendLog("Finish", {GetStepIndex(ProgressType::Total) + 1, {}, {}, PremiumFlag()});
    co_await ShowInTurn(PremiumPassEndPopup::Name);
    // The special reward goes before the last rewards: CanGetLastReward counts it as due, but the
    // list that is paid there leaves it out. The final ReserveReset serves a season that owed
    // nothing, where neither popup opened.
    co_await ShowSpecialRewardPopupIfCan();
    co_await ShowLastRewardPopupIfCan();
    ReserveReset();
}

Task<> PremiumPassController::ShowSpecialRewardPopupIfCan() {
    if (!CanGetSpecialReward()) co_return;
    const Rewards rewards = GetRewardInfos(SpecialRewardIndex());
    co_await ShowInTurn(PremiumPassSpecialRewardPopup::Name, RewardChestData(rewards));
    // While the popup was open the reward may have been claimed or the record replaced, and then
    // nothing is paid.
    if (!CanGetSpecialReward()) co_return;

    const FrozenBars frozen;
    OnClaim(SpecialRewardIndex());
    arrangeIcon.Call();
    // Does nothing in the middle of a season; after its end, it closes the season if this was the
    // last reward owed.
    ReserveReset();
    co_await IapRewardPopup::Show(rewards);
}

Task<> PremiumPassController::ShowLastRewardPopupIfCan() {
    if (!CanGetLastReward()) co_return;
    {
        // Raised before the icons are arranged, so that they see it, and lowered at the closing
        // brace, before they are arranged again below.
        const engine::RaisedFlag showing(isLastRewardPopupTime);
        arrangeIcon.Call();
        co_await ShowInTurn(PremiumPassLastRewardPopup::Name,
                            GetTotalUnreceivedRewards(GetUnreceivedRewards(StepType::Free),
                                                      GetUnreceivedRewards(StepType::Premium)));
    }
    if (!CanGetLastReward()) co_return;

    const FrozenBars frozen;
    // Works the list out afresh after the wait, so the popup below shows exactly what was given,
    // even if the earlier list differed.
    const Rewards total = ClaimLastRewards();
    arrangeIcon.Call();
    co_await IapRewardPopup::Show(total);
}

// Only a season that is over and owes nothing: the next one may have begun while a popup was open.
void PremiumPassController::ReserveReset() {
    if (!CanProcessEnd() || CanGetLastReward()) return;
    myUserData.hasReservedReset = true;
    SaveAndArrangeIcon();
}

}  // namespace game
