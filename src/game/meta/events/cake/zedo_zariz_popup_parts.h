#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"
#include "game/meta/economy/rewards/reward_info.h"

#include <vector>

namespace engine {
class Animator;
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class FlyingRewardCreator;
class SmallRewardChest;

// The cake, and the dog beside it. They are set up with whether the weekend has ended without a chest to
// claim.
class ZedoZarizPopupAnimatorHandler final : public engine::Component {
public:
    void SetUpCake(bool isFinished);
    void SetUpDuze(bool isFinished);
    void PlayChangeAnim(int cakeIndex);

    void Describe(engine::Fields& fields) override;

private:
    static const std::string& IdleAnim(int cakeIndex);
    static const std::string& ChangeAnim(int cakeIndex);

    engine::Animator* animator = nullptr;
    engine::Image* duzeImage = nullptr;
    engine::SpriteRef duzeSmile, duzeSad;
};

// One step's stretch of the upright gauge, with its goal and its chest at the top.
class ZedoZarizPopupGaugePartition final : public engine::Component {
public:
    void SetPartition(int stepIndex, float rulerFillAreaHeight);
    engine::SceneObject& GoSmallRewardChestObject() const;
    void AnimScaleUpDownCurrentReward();
    // The chest goes, and what it held rises from there.
    void AnimReceiveDelayedReward(std::vector<RewardInfo> rewardInfos);

    void Describe(engine::Fields& fields) override;

private:
    static float CalculateHeight(int stepIndex, float rulerFillAreaHeight);
    void SetChests(int rewardIndex);
    engine::Task<> EmptyChest(std::vector<RewardInfo> rewardInfos);

    engine::LayoutRect* myRectTransform = nullptr;
    engine::TextLabel* rewardCountText = nullptr;
    SmallRewardChest* smallRewardChest = nullptr;
    FlyingRewardCreator* flyingRewardCreator = nullptr;
};

}  // namespace game
