/*
 * Declares the pass's entry among the gauges of a lost level, which gets its state from
 * PremiumPassHelper and keeps none itself.
 */
#pragma once

#include "game/play/popups/losses/fail_info.h"

namespace engine {
class LayoutRect;
}

namespace game {

class PremiumPassSmallRewardChest;
class RewardDrawer;

// The reward that this level's keys would have reached.
class PremiumPassFailInfoGauge final : public BaseFailInfoGauge {
public:
    int Priority() const override { return 1; }
    int CurrentGoalCount() const override;
    bool CanShow() const override;
    void Setup() override;

    void Describe(engine::Fields& fields) override;

private:
    // These three are bound through Describe, and Setup needs them all.
    engine::LayoutRect* chestRectTf = nullptr;
    PremiumPassSmallRewardChest* rewardChest = nullptr;
    RewardDrawer* rewardDrawer = nullptr;
};

}  // namespace game
