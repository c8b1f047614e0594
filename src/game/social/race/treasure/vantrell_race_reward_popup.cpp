/*
 * Leads the player through a chest: it appears, a tap on the curtain opens it, and a tap on the
 * button or again on the curtain claims. SetData copies the rewards on entering, AnimateChestOn
 * and AnimateChestOpen play the two stages, and OnClickClaim starts ConfirmAndGain. The curtain is
 * off during each stage, and whether the claim button is shown decides what a curtain tap means.
 * The claim runs outside the popup and can outlast it.
 */
#include "game/social/race/treasure/vantrell_race_reward_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/race/treasure/vantrell_race_widgets.h"
#include "game/startup/newest_game.h"
#include "game/ui/widgets/animator_constant.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using foundation::Debugger;
using ui::PopupManager;

void VantrellRaceRewardPopup::WhenCreated() {
    // Whatever the curtain did on a tap before is dropped, so that a tap there works the chest
    // alone.
    clickableCurtain->RemoveAllListeners();
    clickableCurtain->AddListener([this] { OnClickChestCurtain(); });
    clickableCurtain->SetInteractable(false);
    claimButton->AddListener([this] { OnClickClaim(); });
}

void VantrellRaceRewardPopup::OnDidEnter(const ui::AnyValue& param) {
    // Without a reward there is no chest to open, and so no claim that would close the popup
    // later.
    if (!SetData(param.Or<SharedRaceData>())) return PopupManager::CloseWhenOnTop(*this);
    StartRoutine(AnimateChestOn());
}

bool VantrellRaceRewardPopup::SetData(const SharedRaceData& data) {
    const auto refuse = [](const char* reason) {
        Debugger::Error(std::string("VantrellRaceRewardPopup :: SetData : ") + reason);
        return false;
    };
    if (!data) return refuse("Invalid vantrellRaceData");
    const SharedRacer me = VantrellRaceDataHelper::GetMyItemData(data->leaderboardData);
    if (!me) return refuse("myItemData is null");
    descriptionLabel->SetText(fmt::format("Congratulations!\nYou finished {0} in the race!",
                                          VantrellRaceDataHelper::RankToString(me->Rank())));
    if (!data->receiveRewardResult) return refuse("invalid rewardResult");
    if (!VantrellRaceDataHelper::HasReward(data->receiveRewardResult->rewardInfo))
        return refuse("rewardInfo is empty");
    // A copy, so that drawing and claiming don't depend on the shared data staying as it is.
    rewardDictionary = *data->receiveRewardResult->rewardInfo;
    return true;
}

Task<> VantrellRaceRewardPopup::AnimateChestOn() {
    claimButton->Object().SetActive(false);
    auto reward = rewardDictionary.begin();
    // Drawers and rewards are walked together. With three drawers and two rewards the first two
    // are filled and the third is hidden.
    for (VantrellRaceRewardPopupItemDrawer* drawer : rewardDrawers) {
        drawer->Object().SetActive(reward != rewardDictionary.end());
        if (reward == rewardDictionary.end()) continue;
        drawer->DrawReward(reward->first, reward->second);
        ++reward;
    }
    // Rewards that found no drawer are reported and not shown, but they stay in rewardDictionary
    // and are claimed with the others.
    if (reward != rewardDictionary.end())
        Debugger::Error("VantrellRaceRewardPopup :: AnimateChestOn : Out of range");

    rewardObject->SetActive(true);
    chestAnimator->Play(AnimatorConstant::On);
    // The curtain takes taps after this wait, so the chest can't be opened while it is still
    // coming in.
    co_await Delay(0.6);
    clickableCurtain->SetInteractable(true);
}

void VantrellRaceRewardPopup::OnClickChestCurtain() {
    // With the button up the chest is already open, so the tap counts as a claim.
    if (claimButton->Object().IsSwitchedOn()) return OnClickClaim();
    // Off until the chest is open, or a second tap would start the opening again.
    clickableCurtain->SetInteractable(false);
    StartRoutine(AnimateChestOpen());
}

Task<> VantrellRaceRewardPopup::AnimateChestOpen() {
    // The animation is chosen by the number of items that can be seen: five rewards in three
    // drawers play "open3".
    chestAnimator->Play(fmt::format("open{0}", std::min(rewardDictionary.size(), rewardDrawers.size())));
    co_await Delay(1);
    claimButton->Object().SetActive(true);
    clickableCurtain->SetInteractable(true);
}

void VantrellRaceRewardPopup::OnClickClaim() {
    // Button and curtain both lead here, so both go off before the claim starts. Otherwise a
    // double tap would run it twice.
    claimButton->Object().SetActive(false);
    clickableCurtain->SetInteractable(false);
    chestAnimator->SetFrozen(true);
    // Run by the application and with its own copy of the rewards, so closing the popup doesn't
    // stop a claim halfway.
    foundation::ApplicationScope().Run(ConfirmAndGain(this, rewardDictionary));
}

// Also when the player no longer waits for it.
Task<bool> VantrellRaceRewardPopup::Gain(vantrell::Reward rewards) {
    const bool isConfirmed = co_await VantrellRaceHelper::CloseTable(RoundReward::RewardsOf(rewards));
    Debugger::Verbose(
        fmt::format("VantrellRaceRewardPopup :: OnClickClaim : Confirm result:{0}", isConfirmed));
    // Items are given after a confirmed table alone: when isConfirmed is false, GainOwedItems
    // isn't called at all.
    const bool isGranted = isConfirmed && VantrellRaceHelper::GainOwedItems(rewards);
    Debugger::Verbose(
        fmt::format("VantrellRaceRewardPopup :: OnClickClaim : GainRewardItem result:{0}", isGranted));
    co_return isGranted;
}

Task<> VantrellRaceRewardPopup::ConfirmAndGain(Handle<VantrellRaceRewardPopup> popup,
                                               vantrell::Reward rewards) {
    // Awaited ahead of Gain, so when it answers false no table has been confirmed and nothing
    // paid.
    if (!co_await NewestGame::AwaitBeforeGoods()) co_return;
    // No value means that the wait on screen ended without a result, which counts as not granted
    // here.
    const bool isGranted = (co_await ui::AwaitOnScreen(Gain(std::move(rewards)))).value_or(false);
    // The handle tells whether the popup still exists after the waits. Without this check Close
    // could hit another popup.
    if (popup) PopupManager::Close();
    if (!isGranted)
        VantrellRaceToastMessageAnimPopup::Show("You need an Internet\n connection to claim reward");
}

void VantrellRaceRewardPopup::Describe(Fields& fields) {
    fields.Add("rewardDrawers", rewardDrawers)
        .Add("rewardObject", rewardObject)
        .Add("claimButton", claimButton)
        .Add("descriptionLabel", descriptionLabel)
        .Add("clickableCurtain", clickableCurtain)
        .Add("chestAnimator", chestAnimator);
}

}  // namespace game
