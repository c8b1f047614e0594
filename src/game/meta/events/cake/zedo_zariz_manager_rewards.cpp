#include "engine/core/random.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/sync/data_sync_helper.h"

#include <map>

#include <fmt/format.h>

namespace game {

namespace {

const std::map<BoosterType, const char*> drawnBoosterIds{{BoosterType::HAMMER, ItemId::Scoop},
                                                         {BoosterType::VERTICAL, ItemId::PastryBag},
                                                         {BoosterType::HORIZONTAL, ItemId::RollingPin},
                                                         {BoosterType::SHUFFLE, ItemId::MixingBowl}};

std::vector<RewardInfo> LastChest() {
    using Cake = ZedoZarizManager;
    const std::string first = Cake::GetRandomInGameBoosterId(Cake::FirstInGameBoosterRewardNumber);
    const std::string second = Cake::GetRandomInGameBoosterId(Cake::SecondInGameBoosterRewardNumber);
    std::vector rewards{RewardInfo::Coin(100)};
    for (const RewardInfo& booster : {RewardInfo::Scoop(1), RewardInfo::PastryBag(1),
                                      RewardInfo::RollingPin(1), RewardInfo::MixingBowl(1)}) {
        if (booster.itemId == first || booster.itemId == second) rewards.push_back(booster);
    }
    rewards.push_back(RewardInfo::InfiniteHeart(60));
    return rewards;
}

}  // namespace

// -- the chests

std::vector<RewardInfo> ZedoZarizManager::GetRewardList(int rewardIndex) {
    switch (rewardIndex) {
        case OneStepIndex:
            return {RewardInfo::InfiniteHeart(15), RewardInfo::InfiniteRocket(15)};
        case TwoStepIndex:
            return {RewardInfo::InfiniteHeart(30), RewardInfo::InfiniteFireCracker(15),
                    RewardInfo::InfiniteBomb(15)};
        case ThreeStepIndex:
            return LastChest();
        default:
            return {};
    }
}

void ZedoZarizManager::OnClaimReward(int rewardStepIndex) {
    SetReceivedRewardStep(rewardStepIndex, true);
    UploadData();
}

std::string ZedoZarizManager::GetRewardKey(int rewardIndex) const {
    return fmt::format("{}_{}_REWARD_GAIN_CHECK_KEY", TypeName(), rewardIndex);
}

bool ZedoZarizManager::IsReceivedRewardStep(int rewardIndex) const {
    return PrefsHelper::GetBool(GetRewardKey(rewardIndex));
}

void ZedoZarizManager::SetReceivedRewardStep(int rewardIndex, bool isReceived) {
    PrefsHelper::SetBool(GetRewardKey(rewardIndex), isReceived);
}

void ZedoZarizManager::ResetReceivedRewardSteps() {
    for (int index = 0; index < CompleteStepIndex; ++index)
        SetReceivedRewardStep(index, false);
}

std::vector<int> ZedoZarizManager::ReceivedRewardSteps() const {
    std::vector steps{OneStepIndex, TwoStepIndex, ThreeStepIndex};
    std::erase_if(steps, [this](int index) { return !IsReceivedRewardStep(index); });
    return steps;
}

std::vector<int> ZedoZarizManager::PassedRewardSteps() const {
    std::vector<int> steps;
    for (int index = 0; index < GetCurrentRewardIndex(ProgressType::Popup); ++index) {
        if (!IsReceivedRewardStep(index)) steps.push_back(index);
    }
    return steps;
}

// -- the draw

BoosterType ZedoZarizManager::LastFirstInGameBoosterType() {
    return BoosterType{PrefsHelper::GetInt(LastFirstInGameBoosterTypeKey)};
}

BoosterType ZedoZarizManager::LastSecondInGameBoosterType() {
    return BoosterType{PrefsHelper::GetInt(LastSecondInGameBoosterTypeKey)};
}

void ZedoZarizManager::SetLastInGameBoosterTypes(BoosterType first, BoosterType second) {
    PrefsHelper::SetInt(LastFirstInGameBoosterTypeKey, static_cast<int>(first));
    PrefsHelper::SetInt(LastSecondInGameBoosterTypeKey, static_cast<int>(second));
}

void ZedoZarizManager::SetRandomInGameBoosterReward() {
    using enum BoosterType;
    const auto toss = [] { return engine::Random::Shared().Next(0, 2) == 0; };
    const BoosterType first = toss() ? HAMMER : SHUFFLE;
    const bool isVertical =
        first == LastFirstInGameBoosterType() ? LastSecondInGameBoosterType() == HORIZONTAL : toss();
    SetLastInGameBoosterTypes(first, isVertical ? VERTICAL : HORIZONTAL);
    DataSyncHelper::UploadZedoZarizData();
}

std::string ZedoZarizManager::GetRandomInGameBoosterId(int number) {
    const BoosterType first = LastFirstInGameBoosterType(), second = LastSecondInGameBoosterType();
    if (first == second || !drawnBoosterIds.contains(first) || !drawnBoosterIds.contains(second)) {
        if (HasEverSavedFirstInGameBoosterType()) {
            foundation::Debugger::Error(fmt::format("{}: expected two in-level boosters, found {} and {}",
                                                    LastFirstInGameBoosterTypeKey, static_cast<int>(first),
                                                    static_cast<int>(second)));
        }
        SetRandomInGameBoosterReward();
    }
    if (number == FirstInGameBoosterRewardNumber) return drawnBoosterIds.at(LastFirstInGameBoosterType());
    if (number == SecondInGameBoosterRewardNumber) return drawnBoosterIds.at(LastSecondInGameBoosterType());
    return drawnBoosterIds.at(BoosterType::HAMMER);
}

}  // namespace game
