/*
 * Gives static access to the single pass controller, so that callers need not hold it. Yes-or-no
 * gates go through Asks, which answers false while there is no controller. Most other calls go
 * through Manager, which throws std::logic_error in that state. A few check IsInitialized
 * themselves and then do nothing or return an empty value.
 */
#pragma once

#include "game/meta/pass/premium_pass_controller.h"
#include "game/ui/rewards/reward_rows.h"

namespace game {

// The game's way to the season pass; PremiumPassController says what each of these does. Before Initialize
// the gates are shut and reports go unheard; all else throws.
class PremiumPassHelper {
public:
    using Controller = PremiumPassController;
    using StepType = PremiumPassStep::Type;
    using Place = PremiumPassBuyPlaceType;
    using CloseParam = PremiumPassPopupCloseParam;

    // A compile-time constant, so it can be read without a started controller.
    static constexpr int MaxHeart = Controller::MaxHeart;

    // Once, when the wallet is loaded and before the day ticker begins. A failure is logged.
    static void Initialize();
    static bool IsInitialized();
    // The reference is to the shared controller, so changes made through it are seen by every
    // other caller.
    static Controller& Manager();

    // -- gates

    static bool HasEverOpened() { return Asks(&Controller::HasEverOpened); }
    static bool IsPremiumUser() { return Asks(&Controller::IsPremiumUser); }
    // Also false before Initialize, so false alone does not prove that a season is running.
    static bool IsSeasonEnd() { return Asks(&Controller::IsSeasonEnd); }
    static bool IsLastRewardPopupTime() { return Asks(&Controller::IsLastRewardPopupTime); }
    static bool CanOpen() { return Asks(&Controller::CanOpen); }
    static bool CanShowIcon() { return Asks(&Controller::CanShowIcon); }
    static bool CanShowIconOpenView() { return Asks(&Controller::CanShowIconOpenView); }
    static bool CanAnimIcon() { return Asks(&Controller::CanAnimIcon); }
    static bool CanAnimPopupUpgradeTier() { return Asks(&Controller::CanAnimPopupUpgradeTier); }
    static bool CanProcessOpen() { return Asks(&Controller::CanProcessOpen); }
    static bool CanProcessPurchase() { return Asks(&Controller::CanProcessPurchase); }
    static bool CanProcessEnd() { return Asks(&Controller::CanProcessEnd); }
    static bool CanShowContinueBanner() { return Asks(&Controller::CanShowContinueBanner); }
    static bool CanShowHeartStoreBanner() { return Asks(&Controller::CanShowHeartStoreBanner); }
    static bool CanShowFailInfo() { return Asks(&Controller::CanShowFailInfo); }
    static bool CanShowStoreItem() { return Asks(&Controller::CanShowStoreItem); }
    static bool CanSendLocalPush() { return Asks(&Controller::CanSendLocalPush); }

    // -- the season and the progress in it

    static const PremiumPassSeasonalUIData& CurrentPlayingSeasonalUIData() {
        return Manager().CurrentPlayingSeasonalUIData();
    }
    // Null before Initialize, where the calls below would throw. Check the pointer before use.
    static Controller::TimerPtr Timer() { return IsInitialized() ? Manager().Timer() : nullptr; }
    static int TierCount() { return Manager().TierCount(); }
    static const PremiumPassStep* GetStartStep(StepType type) { return Manager().GetStartStep(type); }
    static const PremiumPassStep* GetStep(int stepIndex) { return Manager().GetStep(stepIndex); }
    static const PremiumPassStep* GetCurrentStep(ProgressType type) { return Manager().GetCurrentStep(type); }
    static int TotalCount() { return Manager().TotalCount(); }
    static int DeltaCount() { return Manager().DeltaCount(); }
    static int IconCount() { return Manager().IconCount(); }
    static int PopupCount() { return Manager().PopupCount(); }
    static int CalculateDeltaCount() { return Manager().CalculateDeltaCount(); }
    static int GetStepIndex(ProgressType type) { return Manager().GetStepIndex(type); }
    static int GetLocalCount(ProgressType type) { return Manager().GetLocalCount(type); }
    static int GetLocalGoal(ProgressType type) { return Manager().GetLocalGoal(type); }
    // Takes a place in the track, while the overload above picks the step by a kind of progress.
    // The popup gauge uses this one to walk through steps between two kinds of progress.
    static int GetLocalGoal(int stepIndex) { return Manager().GetLocalGoal(stepIndex); }
    static bool IsAllClear(ProgressType type) { return Manager().IsAllClear(type); }
    static bool IsSpecialReward(ProgressType type) { return Manager().IsSpecialReward(type); }
    // Only hands out the controller; nothing is collected by the call itself.
    static Controller& CollectProgress() { return Manager(); }

    // -- rewards

    static int CountUnreceivedReward(ProgressType type) { return Manager().CountUnreceivedReward(type); }
    // Start rewards are asked for by track type because the start steps have no index. Steps of
    // the track itself are asked for by index below.
    static bool CanGetStartReward(StepType type) { return Manager().CanGetStartReward(type); }
    static bool CanGetReward(int stepIndex, ProgressType type) {
        return Manager().CanGetReward(stepIndex, type);
    }
    static bool HasEverGotStartReward(StepType type) { return Manager().HasEverGotStartReward(type); }
    static bool HasEverGotReward(int stepIndex) { return Manager().HasEverGotReward(stepIndex); }
    static bool HasEverGotAnyReward() { return Manager().HasEverGotAnyReward(); }
    static void OnClaimStartReward(StepType type) { Manager().OnClaimStartReward(type); }
    static void OnClaim(int stepIndex) { Manager().OnClaim(stepIndex); }
    // Needs no controller: it only passes the list on to RewardRows, so it works before Initialize
    // too.
    static auto GetRewardInfosArrayInLastRewardPopup(std::vector<RewardInfo> rewardInfos) {
        return RewardRows::GetRewardInfosArrayInLastRewardPopup(std::move(rewardInfos));
    }

    // -- reports

    static void OnLevelClear();
    // Goes straight to Manager and so throws before Initialize, unlike OnLevelClear and
    // OnEnterMainPage, which are skipped then.
    static void OnGift() { Manager().OnGift(); }
    static void OnEnterMainPage();
    static void OnEnterPopup() { Manager().OnEnterPopup(); }
    static void RegisterAlarms() {
        if (IsInitialized()) Manager().RegisterAlarms();
    }
    static void OnLeavePopup() { Manager().OnLeavePopup(); }
    // Belongs after the gauge animation, which runs from the Popup progress to the Total one and
    // reads both when it begins.
    static void OnAfterPopupProgressAnim() { Manager().UpdatePopupProgress(); }
    static void CheckIconOpenView() { Manager().CheckIconOpenView(); }
    static engine::Subscription ArrangeIcon(std::function<void()> listener);

    // -- flows

    static engine::Task<std::optional<CloseParam>> ProcessStart() { return Manager().ProcessStart(); }
    // The flows here are plain functions that return the controller's task. Before Initialize they
    // therefore throw at the call, not when the task is awaited.
    static engine::Task<CloseParam> ProcessTryPurchase(Place place) {
        return Manager().ProcessTryPurchase(place);
    }
    static engine::Task<bool> Buy(Place place) { return Manager().Buy(place); }
    static engine::Task<> ProcessAfterPurchase() { return Manager().ProcessAfterPurchase(); }
    static engine::Task<> ProcessEnd() { return Manager().ProcessEnd(); }
    // Copies of the close param share livesToFly, so the frozen lives last until the last copy is
    // gone.
    static engine::Task<> ProcessWithMainPopupCloseParam(CloseParam closeParam) {
        return Manager().ProcessWithMainPopupCloseParam(closeParam);
    }
    // Static in the controller as well, so it can be used before Initialize.
    static std::string GetCommonLogWhere(Place place) { return Controller::GetCommonLogWhere(place); }

    // -- the record

    static PremiumPassUserData LoadUserDataOnDataSync() { return Manager().LoadUserDataOnDataSync(); }
    // Throws before Initialize. The sync converter reports itself ready only after that, and it
    // sets the has-ever-opened mark before it calls this.
    static void SaveUserDataOnDataSync(const PremiumPassUserData& record) {
        Manager().SaveUserDataOnDataSync(record);
    }
    // The sync converter calls this in place of SaveUserDataOnDataSync when the record carries no
    // pass data.
    static void ForceRefreshData() { Manager().ForceRefreshDataFromLocalSave(); }

private:
    // The initialised check must come first: the short circuit keeps Manager from throwing. A gate
    // has to be a const member without arguments that returns bool to fit here.
    static bool Asks(bool (Controller::*gate)() const) { return IsInitialized() && (Manager().*gate)(); }
};

}  // namespace game
