#pragma once

#include "game/ui/rewards/reward_drawer.h"

#include <vector>

namespace game {

// A row of drawers that grows and shrinks from the pool. Its object's layout places them.
class RewardDrawerHolder : public engine::Component {
public:
    virtual void SetDrawers(const std::vector<RewardInfo>& infos, RewardDrawer::TextType textType,
                            RewardDrawer::RibbonType ribbonType, RewardDrawer::GlowType glowType);
    const std::vector<RewardDrawer*>& GetAllDrawers() const { return rewardDrawers; }

    void Describe(engine::Fields& fields) override;

private:
    std::vector<RewardDrawer*> rewardDrawers;
};

// The row inside a bubble: a fixed number of small drawers, with plus signs between them.
class RewardDrawerHolderBubble final : public engine::Component {
public:
    // Those for which there is no drawer are reported and left out.
    void SetDrawers(const std::vector<RewardInfo>& infos);

    void Describe(engine::Fields& fields) override;

private:
    std::vector<RewardDrawer*> rewardDrawers;
    std::vector<engine::SceneObject*> plusIcons;  // each after the drawer of its index
};

// For whoever has a fixed number of slots. Each item is reported once.
void ReportRewardsBeyond(size_t slots, const std::vector<RewardInfo>& infos);

}  // namespace game
