#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/handle.h"
#include "game/ui/rewards/flying_reward.h"

#include <vector>

namespace engine {
class LayoutRect;
}

namespace game {

// Lets rewards rise from an area one after another, each from a column of its own.
class FlyingRewardCreator final : public engine::Component {
public:
    // Where in its column an icon begins.
    enum class StartHeight { Middle, Random };

    // Until all have faded and are back in the pool. A run that is under way ends, and so does this one when
    // the creator is destroyed.
    engine::Task<> CreateAndAnim(std::vector<RewardInfo> rewardInfos, StartHeight startHeight,
                                 FlyingReward::Flight flight);
    void SetHeight(float height);
    // Ends the run, and gives its icons back at once.
    void DestroyRewards();

    void Describe(engine::Fields& fields) override;

private:
    engine::Vec2 StartOf(size_t index, size_t count, StartHeight startHeight) const;

    engine::LayoutRect* myArea = nullptr;
    std::vector<engine::Handle<FlyingReward>> flyingRewards;
    engine::Tween run;
};

}  // namespace game
