#pragma once

#include "engine/scene/component.h"
#include "game/meta/pass/track/shown_step.h"

#include <string>

namespace engine {
class Animator;
}

namespace game {

class BubbleRequester;
class FlyingRewardCreator;
class PremiumPassSmallRewardChest;
class RewardDrawer;
struct BubblePlacement;

// A row's reward. It shines while it waits, flies up when it is claimed, and answers a tap with a bubble.
class PremiumPassPopupRewardDrawer final : public engine::Component {
public:
    static constexpr const char* textBubble = "PassTextBubble";
    static constexpr const char* collectedText = "This reward has already\nbeen collected!";
    static constexpr float BubbleDistanceY = 40;

    void Init(ShownStep step);
    void UnInit();
    void SetShine(bool showShine);

    void AnimShowShine() { SetShine(true); }
    void AnimHideShine() { StartRoutine(FadeShine()); }
    void AnimShadow();
    void AnimClaim();

    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> FadeShine();
    void OnClickRewardDrawer() const;
    void ShowBubbleIfCan(const BubblePlacement& placement) const;
    // Why a single reward can't be taken; empty when it can.
    std::string Hindrance() const;

    PremiumPassSmallRewardChest* rewardChest = nullptr;
    RewardDrawer* rewardDrawer = nullptr;
    engine::SceneObject* goShine = nullptr;
    engine::Animator* shineAnimator = nullptr;
    BubbleRequester* bubbleRequester = nullptr;
    FlyingRewardCreator* flyingRewardCreator = nullptr;
    ShownStep shown;
};

}  // namespace game
