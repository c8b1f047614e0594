#pragma once

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/social/ranking/competition/event_competition.h"

namespace game {

// Shows what a rank wins in the event of that EventCompetition, if anything.
template <typename Helper>
class RewardHolder final : public engine::Component {
public:
    // False, and nothing has changed, when the rewards could not be read. The task must end with the holder.
    engine::Task<bool> Setup(int oneBasedRank) {
        const std::optional<vantrell::RewardTable> rewards = co_await Helper::GetRewardsInfo();
        if (!rewards) co_return false;
        rewardImage->Object().SetActive(rewards->contains(std::to_string(oneBasedRank)));
        if (HasReward()) rewardImage->SetSprite(Helper::Delegate::GetRewardImage(oneBasedRank));
        co_return true;
    }
    // The same by itself, showing nothing meanwhile. It goes on while the holder is switched off.
    void StartSetup(int oneBasedRank) {
        rewardImage->Object().SetActive(false);
        reading = Setup(oneBasedRank);
    }
    bool HasReward() const { return rewardImage->Object().IsSwitchedOn(); }

    void WhenDestroyed() override { reading = {}; }
    void Describe(engine::Fields& fields) override { fields.Add("rewardImage", rewardImage); }

private:
    engine::Image* rewardImage = nullptr;
    engine::Task<bool> reading;
};

}  // namespace game
