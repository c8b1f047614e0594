/*
 * Models the steps of the reward track, free or premium, together with their goals and rewards.
 * The base class keeps goal and rewards, and the derived classes settle the track type, the chest
 * picture and whether a step is a start or the special reward. A step offers no way to change it
 * once it is built.
 */
#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace game {

// One step of the track. Its goal counts the keys from the step before it.
class PremiumPassStep {
public:
    enum class Type { Free, Premium };

    // Needed because PremiumPassData owns its steps through pointers to this base class.
    virtual ~PremiumPassStep() = default;

    virtual Type RewardType() const = 0;
    // What is drawn in place of several rewards.
    virtual std::string ChestSpriteName() const = 0;
    virtual bool IsStart() const { return false; }
    virtual bool IsSpecialReward() const { return false; }

    int Goal() const { return goal; }
    bool IsPremium() const { return RewardType() == Type::Premium; }
    // Depends on the number of entries, not on their amounts: one entry of 500 coins is no chest,
    // two entries of 1 are.
    bool IsChest() const { return rewardInfos.size() > 1; }
    // Returns a new copy on each call. Keep it in a variable before iterating, as iterators from
    // two calls belong to different vectors.
    std::vector<RewardInfo> RewardInfos() const { return rewardInfos; }

protected:
    // Shared by the free start step and the free track steps; the premium ones are given their
    // picture by name.
    static constexpr const char* freeChest = "PassChest_Basic1";

    PremiumPassStep(int goal, std::vector<RewardInfo> rewardInfos)
        : goal(goal), rewardInfos(std::move(rewardInfos)) {}

private:
    int goal;
    std::vector<RewardInfo> rewardInfos;
};

// The two that need no key stand before the track, and have no index in it.
class PremiumPassStartStep : public PremiumPassStep {
public:
    // Final, so a step derived from this class cannot pass for a track step.
    bool IsStart() const final { return true; }

protected:
    explicit PremiumPassStartStep(std::vector<RewardInfo> rewardInfos)
        : PremiumPassStep(0, std::move(rewardInfos)) {}
};

class PremiumPassFreeStartStep final : public PremiumPassStartStep {
public:
    explicit PremiumPassFreeStartStep(std::vector<RewardInfo> rewardInfos)
        : PremiumPassStartStep(std::move(rewardInfos)) {}

    Type RewardType() const override { return Type::Free; }
    std::string ChestSpriteName() const override { return freeChest; }
};

class PremiumPassPremiumStartStep final : public PremiumPassStartStep {
public:
    PremiumPassPremiumStartStep(std::vector<RewardInfo> rewardInfos, std::string chestSpriteName)
        : PremiumPassStartStep(std::move(rewardInfos)), chestSpriteName(std::move(chestSpriteName)) {}

    Type RewardType() const override { return Type::Premium; }
    std::string ChestSpriteName() const override { return chestSpriteName; }

private:
    std::string chestSpriteName;
};

class PremiumPassFreeStep final : public PremiumPassStep {
public:
    PremiumPassFreeStep(int goal, std::vector<RewardInfo> rewardInfos)
        : PremiumPassStep(goal, std::move(rewardInfos)) {}

    Type RewardType() const override { return Type::Free; }
    std::string ChestSpriteName() const override { return freeChest; }
};

// Left open for the special reward step. RewardType and ChestSpriteName are final, so that step is
// premium too and keeps the picture it was given.
class PremiumPassPremiumStep : public PremiumPassStep {
public:
    PremiumPassPremiumStep(int goal, std::vector<RewardInfo> rewardInfos, std::string chestSpriteName)
        : PremiumPassStep(goal, std::move(rewardInfos)), chestSpriteName(std::move(chestSpriteName)) {}

    Type RewardType() const final { return Type::Premium; }
    std::string ChestSpriteName() const final { return chestSpriteName; }

private:
    std::string chestSpriteName;
};

// The last of a track.
class PremiumPassSpecialRewardStep final : public PremiumPassPremiumStep {
public:
    using PremiumPassPremiumStep::PremiumPassPremiumStep;

    // IsPremium stays true here, so code that treats this step differently has to ask this first,
    // as the popup gauge does for its animations.
    bool IsSpecialReward() const override { return true; }
};

}  // namespace game
