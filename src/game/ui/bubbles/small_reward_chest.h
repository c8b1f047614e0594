#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/ui/bubbles/bubble_controller.h"

#include <optional>
#include <string>

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace game {

class ButtonTweener;

// A chest that stands for a bundle of rewards. A tap shows them in a bubble.
class SmallRewardChest final : public engine::Component {
public:
    struct Param {
        bool isActive = true;
        bool useShine = false;
        bool useButton = true;
        // The chest becomes its requester. Without one a tap opens nothing.
        std::optional<RewardBubbleController> rewardBubbleController = {};
        // Forces two lines, with so many rewards in the first.
        std::optional<int> firstRowCount = {};
        // Empty keeps the picture.
        std::string chestSpriteName = {};
    };

    void Init(Param given);
    void OnClick();

    // Swells once, and shines from then on.
    engine::Task<> AnimScaleUpDown();
    // Shrinks away. It stays at the scale 0.
    engine::Task<> AnimHide();
    void KillAnim();

    void Describe(engine::Fields& fields) override;

private:
    engine::Button* button = nullptr;
    ButtonTweener* buttonTweener = nullptr;
    engine::Image* chestImage = nullptr;
    engine::SceneObject* goShine = nullptr;
    BubbleRequester* requester = nullptr;
    Param param;
    engine::Tween pulse, hiding;
};

}  // namespace game
