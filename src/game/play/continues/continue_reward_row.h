#pragma once

#include "game/ui/rewards/reward_drawer_holder.h"

namespace game {

// The moves and up to three bonus pieces in a line, with plus signs between. It shrinks as they get more.
class ContinuePopupRewardDrawerHolderElement1 final : public RewardDrawerHolder {
public:
    void SetDrawers(const std::vector<RewardInfo>& infos, RewardDrawer::TextType textType,
                    RewardDrawer::RibbonType ribbonType, RewardDrawer::GlowType glowType) override;

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SceneObject*> plusIcons;  // each before the drawer of its index
};

// The moves beside a block of four bonus pieces.
class ContinuePopupRewardDrawerHolderElement2 final : public RewardDrawerHolder {
public:
    void SetDrawers(const std::vector<RewardInfo>& infos, RewardDrawer::TextType textType,
                    RewardDrawer::RibbonType ribbonType, RewardDrawer::GlowType glowType) override;
};

// Shows an offer's rewards in whichever of the two fits.
class ContinuePopupRewardDrawerHolder final : public engine::Component {
public:
    void SetDrawers(const std::vector<RewardInfo>& infos);

    void Describe(engine::Fields& fields) override;

private:
    RewardDrawerHolder* element1 = nullptr;
    RewardDrawerHolder* element2 = nullptr;
};

}  // namespace game
