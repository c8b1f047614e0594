#pragma once

#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class LayoutRect;
class SpriteDrawer;
class TextLabel;
}  // namespace engine

namespace game {

enum class TextPos { Center, RightBottom };

// What flies into a bar: an icon with its count or its time, or a heap of coins with a "+N". Each of its
// parts is optional.
class GainedRewardItem final : public engine::Component {
public:
    // An item without an icon is reported, and changes nothing.
    void Setup(const RewardInfo& reward, bool isUseText, TextPos textPos);
    // The count pops up, rises and fades.
    void PlayTextAnimation(int count);
    // None for an item that never flies by itself, such as an unlimited booster.
    static engine::SpriteRef GetItemSprite(const std::string& itemId);

    const std::vector<engine::LayoutRect*>& ItemObjects() const { return itemObjects; }

    void Describe(engine::Fields& fields) override;

private:
    void ShowText(std::string text, engine::Vec2 position);

    engine::Image* itemImage = nullptr;
    engine::SpriteDrawer* itemSprite = nullptr;
    engine::TextLabel* countText = nullptr;
    engine::SceneObject* goInfinity = nullptr;
    std::vector<engine::LayoutRect*> itemObjects;
    engine::Tween pop;
};

}  // namespace game
