/*
 * Lets testers move, claim or wipe the season pass by editing the manager's own record. Each cheat
 * that changes something asks CanCheat first and then either writes the record directly or goes
 * through the pass's normal claim and reset calls. Direct edits keep the counts consistent with
 * each other and end in Save, since the record does not save itself.
 */
#include "game/meta/pass/premium_pass_cheat_helper.h"

#include "game/board/setup/define.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/pass/premium_pass_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

PremiumPassUserData& PremiumPassCheatHelper::MyUserData() {
    return PremiumPassHelper::Manager().myUserData;
}

bool PremiumPassCheatHelper::CanCheat() {
    // The order matters: the manager is asked only once the pass is initialized.
    return PremiumPassHelper::IsInitialized() && Define::IsTesting() &&
           PremiumPassHelper::Manager().IsPlaying();
}

int PremiumPassCheatHelper::CurrentTierNumber() {
    // The index stays on the last step when all is cleared, so this never exceeds the number of
    // steps.
    return PremiumPassHelper::GetStepIndex(ProgressType::Total) + 1;
}

std::string PremiumPassCheatHelper::CurrentGaugeString() {
    return fmt::format("({0}/{1})", PremiumPassHelper::GetLocalCount(ProgressType::Total),
                       PremiumPassHelper::GetLocalGoal(ProgressType::Total));
}

void PremiumPassCheatHelper::CheatMoveStep(int destStepNumber) {
    if (!CanCheat()) return;
    const PremiumPassController& pass = PremiumPassHelper::Manager();
    PremiumPassUserData& record = MyUserData();
    // With goals of 2, 3 and 5 keys, step 3 needs the 5 keys of the two steps before it. Step 9 is
    // taken as 3, and step 0 as 1, which needs none.
    const int keys = pass.KeysBefore(std::clamp(destStepNumber, 1, pass.StepCount()) - 1);
    // All three counts are equal, so neither the icon nor the popup has progress left to catch up
    // with.
    record.totalCount = record.iconCount = record.popupCount = keys;
    record.deltaCount = 0;
    record.isClaimFirstFreeReward = false;
    // A premium player's start reward keeps its claimed state.
    if (!record.isPremiumUser) record.isClaimFirstPremiumReward = false;
    record.rewardClaimList.emplace(pass.StepCount());
    record.Save();
}

void PremiumPassCheatHelper::CheatLocalCount(int destLocalCount) {
    if (!CanCheat()) return;
    // A difference, not a count: with 2 keys in the step, a wish for 4 gives +2 and a wish for 0
    // gives -2.
    const int change = std::clamp(destLocalCount, 0, PremiumPassHelper::GetLocalGoal(ProgressType::Total)) -
                       PremiumPassHelper::GetLocalCount(ProgressType::Total);
    PremiumPassUserData& record = MyUserData();
    record.totalCount += change;
    // The icon may lag behind the total, so a cut could take it below zero: 1 with a change of -2
    // becomes 0.
    record.iconCount = std::max(record.iconCount + change, 0);
    record.deltaCount = 0;
    record.Save();
}

// The controller pays only what is due.
void PremiumPassCheatHelper::CheatClaimAllByCurrentTier() {
    if (!CanCheat()) return;
    PremiumPassHelper::OnClaimStartReward(PremiumPassStep::Type::Free);
    PremiumPassHelper::OnClaimStartReward(PremiumPassStep::Type::Premium);
    for (int i = 0; i < PremiumPassHelper::GetStepIndex(ProgressType::Total); ++i)
        PremiumPassHelper::OnClaim(i);
}

void PremiumPassCheatHelper::CheatReset() {
    if (!CanCheat()) return;
    PremiumPassHelper::Manager().Reset();
    // Not before: the reset raises the maximum once more for the old record.
    HeartManager::Instance().ChangeMaxHeartValueToDefault("premiumpass_end");
}

void PremiumPassCheatHelper::CheatResetAll() {
    if (!CanCheat()) return;
    // Has to come first: it needs a season in play, and it writes the current season's numbers,
    // which would replace the zeros set below.
    CheatReset();
    PremiumPassUserData& record = MyUserData();
    record.playingSeasonLocalNumber = record.playingPeriodNumber = 0;
    record.hasEverSeenTutorial = false;
    ContentsOpenHelper::SetHasEverOpened(ContentsOpenHelper::Contents::PremiumPass, false);
    record.Save();
}

}  // namespace game
