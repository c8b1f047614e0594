#pragma once

#include "engine/graphics/color.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class Image;
}

namespace game {

class PremiumPassStep;
class RewardDrawer;

// A chest that stands for a step's rewards.
class PremiumPassSmallRewardChest final : public engine::Component {
public:
    // Shows either this chest or that drawer, as the step has several rewards or one.
    void ShowReward(const PremiumPassStep& step, RewardDrawer& singleReward);
    void SetShadow(int stepIndex);
    // To that of a step that is reached.
    void AnimShadow();

    void Describe(engine::Fields& fields) override;

private:
    static engine::Color GetShadowColor(bool isLock);
    void SetChest(const std::string& spriteName);

    engine::Image* chestImage = nullptr;
    engine::Image* shadowImage = nullptr;
};

}  // namespace game
