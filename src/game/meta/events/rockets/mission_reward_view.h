#pragma once

#include "engine/scene/component.h"
#include "game/ui/bubbles/bubble_controller.h"

#include <optional>

namespace game {

class RewardDrawer;
class SmallRewardChest;

// What a mission of the rockets pays: its one reward, or a gift box for several.
class MissionRewardView final : public engine::Component {
public:
    // What a tap on the gift box opens.
    enum class Contents { Hidden, BubbleBelow, BubbleAbove };

    void Show(int missionIndex, Contents contents);
    // The reward, or the box.
    engine::SceneObject& Shown() const;
    engine::SceneObject& GiftBox() const;

    void Describe(engine::Fields& fields) override;

private:
    RewardDrawer* rewardDrawer = nullptr;
    SmallRewardChest* smallRewardChest = nullptr;
    bool isChest = false;
};

}  // namespace game
