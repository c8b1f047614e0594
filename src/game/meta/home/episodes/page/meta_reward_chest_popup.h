#pragma once

#include "engine/core/tasks/task.h"
#include "game/ui/rewards/reward_chest_popup.h"

namespace game {

// A task's chest. The tap grants it and completes the task; then each reward flies to its place, and the
// popup closes by itself.
class MetaRewardChestPopup final : public RewardChestPopup {
public:
    static constexpr const char* Name = "MetaRewardChestPopup";

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnClickClaim() override;
    void WhenDisabled() override { ShowDownStatusOverlay(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> Claim();
    void ShowUpStatusOverlay();
    void ShowDownStatusOverlay();
    engine::Task<> AnimReward();
    engine::Task<> Fly(RewardDrawer& drawer);
    engine::Task<> FlyIcon(RewardInfo reward, engine::Vec3 start);
    // None when the chest holds no such item.
    RewardDrawer* DrawerOf(std::string_view itemId) const;

    engine::SceneObject* goTap = nullptr;
    bool isClaimed = false;
    bool hasBarsAbove = false;
};

}  // namespace game
