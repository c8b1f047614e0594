/*
 * Works out which rewards are due and pays them. A reward is due when it is unclaimed, its track
 * is open to the player and, for a step, the keys suffice. Single claims set their mark and then
 * go through Claim, which grants, logs and saves in one batch. At the season's end
 * ClaimLastRewards pays the rest in one go and sets hasReservedReset instead of the single marks.
 */
#include "engine/core/preferences.h"
#include "game/board/setup/tillward_where.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/pass/premium_pass_controller.h"
#include "game/ui/rewards/reward_rows.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

std::vector<RewardInfo> PremiumPassController::GetRewardInfos(int stepIndex) const {
    return GetStep(stepIndex) ? GetStep(stepIndex)->RewardInfos() : Rewards();
}

std::vector<RewardInfo> PremiumPassController::GetStartRewardInfos(StepType type) const {
    return GetStartStep(type) ? GetStartStep(type)->RewardInfos() : Rewards();
}

// -- what is due

bool PremiumPassController::HasEverGotStartReward(StepType type) const {
    return type == StepType::Free ? myUserData.isClaimFirstFreeReward : myUserData.isClaimFirstPremiumReward;
}

bool PremiumPassController::HasEverGotReward(int stepIndex) const {
    // GetStep goes first, so the claim list is read only for a step that exists. The list must
    // then be present and as long as the track.
    return GetStep(stepIndex) && (*myUserData.rewardClaimList)[stepIndex];
}

bool PremiumPassController::HasEverGotAnyReward() const {
    const auto& claims = myUserData.rewardClaimList;
    // Unlike the check by index, this one has no step to vouch for the claim list, so it tests the
    // list itself.
    return HasEverGotStartReward(StepType::Free) || HasEverGotStartReward(StepType::Premium) ||
           (claims && std::ranges::count(*claims, true) > 0);
}

bool PremiumPassController::CanGetStartReward(StepType type) const {
    return (type == StepType::Free || IsPremiumUser()) && !HasEverGotStartReward(type);
}

bool PremiumPassController::CanGetReward(int stepIndex, ProgressType type) const {
    const PremiumPassStep* const step = GetStep(stepIndex);
    if (!step || HasEverGotReward(stepIndex) || (step->IsPremium() && !IsPremiumUser())) return false;
    // KeysBefore of the next index is what finishes this step. With goals of 5 and 10, step 1
    // needs KeysBefore(2) = 15: a count of 15 passes, 14 does not.
    return SwitchProgressTypeToCount(type) >= KeysBefore(stepIndex + 1);
}

bool PremiumPassController::CanGetLastReward() const {
    return CanProcessEnd() && CountUnreceivedReward(ProgressType::Total) > 0;
}

int PremiumPassController::CountUnreceivedReward(ProgressType type) const {
    int count = CanGetStartReward(StepType::Free) + CanGetStartReward(StepType::Premium);
    // Starts at the current step, as later ones cannot be finished yet. The current one is asked
    // too, because the last index also stands for a full track. The special reward is counted
    // here, unlike in GetUnreceivedRewards.
    for (int i = GetStepIndex(type); i >= 0; --i)
        count += CanGetReward(i, type);
    return count;
}

std::vector<RewardInfo> PremiumPassController::GetUnreceivedRewards(StepType type) const {
    Rewards merged;
    if (CanGetStartReward(type)) RewardRows::AddRewardDict(GetStartRewardInfos(type), merged);
    // Stops before the last index, which is the special reward: with 10 steps it visits 0 to 8.
    // Without steps the bound is -1 and the loop does not run, so GetStep is not null inside it.
    for (int i = 0; i < SpecialRewardIndex(); ++i) {
        if (GetStep(i)->RewardType() == type && CanGetReward(i, ProgressType::Total))
            RewardRows::AddRewardDict(GetRewardInfos(i), merged);
    }
    return merged;
}

std::vector<RewardInfo> PremiumPassController::GetTotalUnreceivedRewards(
    Rewards unReceivedFreeRewards, const Rewards& unReceivedPremiumRewards) {
    // The first list is a copy owned by this function, so merging into it leaves the caller's list
    // as it was.
    RewardRows::AddRewardDict(unReceivedPremiumRewards, unReceivedFreeRewards);
    return unReceivedFreeRewards;
}

// -- claims. A season that is over has paid all that was due, without marking it.

void PremiumPassController::OnClaim(int stepIndex) {
    if (!IsPlaying() || !CanGetReward(stepIndex, ProgressType::Total)) return;
    (*myUserData.rewardClaimList)[stepIndex] = true;
    // The mark is set before this call because the Save inside Claim has to carry it. Step numbers
    // are logged from 1, so index 4 gives "5_" and the type.
    Claim(stepIndex + 1, GetRewardInfos(stepIndex), GetStep(stepIndex)->RewardType());
}

void PremiumPassController::OnClaimStartReward(StepType type) {
    if (!IsPlaying() || !CanGetStartReward(type)) return;
    (type == StepType::Free ? myUserData.isClaimFirstFreeReward : myUserData.isClaimFirstPremiumReward) =
        true;
    // Number 0 is free for the start rewards, since the steps begin at 1.
    Claim(0, GetStartRewardInfos(type), type);
}

void PremiumPassController::Claim(int stepNumber, const Rewards& rewardInfos, StepType type) {
    const engine::Preferences::Batch oneWrite;
    Give(rewardInfos, type);
    SendClaimLog(fmt::format("{0}_{1}", stepNumber, static_cast<int>(type)), rewardInfos);
    Save();
}

std::vector<RewardInfo> PremiumPassController::ClaimLastRewards() {
    // The two tracks stay apart because Give books them under different statuses; the merged total
    // serves only the log and the popup.
    const Rewards free = GetUnreceivedRewards(StepType::Free),
                  premium = GetUnreceivedRewards(StepType::Premium);
    const Rewards total = GetTotalUnreceivedRewards(free, premium);

    const engine::Preferences::Batch oneWrite;
    myUserData.hasReservedReset = true;
    Give(free, StepType::Free);
    Give(premium, StepType::Premium);
    SendClaimLog("last_reward", total);
    Save();
    return total;
}

void PremiumPassController::Give(const Rewards& rewardInfos, StepType type) {
    RewardManager::GiveRewards(type == StepType::Premium ? TillwardStatus::EARN_IAP : TillwardStatus::EARN,
                               rewardInfos, TillwardWhere::PremiumPassReward);
}

void PremiumPassController::SendClaimLog(const std::string& where, const Rewards& rewardInfos) const {
    // Sends one event for each reward, so an empty list logs nothing.
    for (const RewardInfo& reward : rewardInfos)
        SendLog("Claim", {where, reward.itemId, reward.count, PremiumFlag()});
}

}  // namespace game
