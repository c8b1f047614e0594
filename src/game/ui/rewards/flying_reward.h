#pragma once

#include "engine/graphics/geometry.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/meta/economy/rewards/reward_info.h"

namespace engine {
class Canvas;
class GroupOpacity;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// An icon from the pool that shows what was received where it was received: it grows, rises while it fades,
// and switches itself off. Whoever took it gives it back.
class FlyingReward final : public engine::Component {
public:
    static constexpr const char* ItemName = "FlyingReward";

    struct Flight {
        float scaleValue = 1;
        double scaleDuration = 0.2;
        float distance = 100;
        double fadeDuration = 0.8;
    };

    // From a place seen from its anchor, or from one in the world.
    engine::Tween StartAnim(const RewardInfo& rewardInfo, engine::Vec2 startPos, const Flight& flight);
    engine::Tween StartAnimInWorld(const RewardInfo& rewardInfo, engine::Vec3 startPos, const Flight& flight);
    void KillAnim() { anim.Kill(); }

    void Describe(engine::Fields& fields) override;

private:
    engine::Tween Start(const RewardInfo& rewardInfo, const Flight& flight);
    void SortAboveTopPopup();
    void ShowPicture(std::string itemId);
    void ShowAmount(const RewardInfo& rewardInfo);

    engine::Image* rewardImage = nullptr;
    engine::TextLabel* centerText = nullptr;
    engine::TextLabel* rightText = nullptr;
    engine::SceneObject* goInfinity = nullptr;
    engine::Canvas* canvas = nullptr;
    engine::GroupOpacity* canvasGroup = nullptr;
    engine::Tween anim;
};

}  // namespace game
