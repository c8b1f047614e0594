#pragma once

#include "engine/scene/component.h"

#include <string_view>

namespace engine {
class Animator;
class Button;
}  // namespace engine

namespace game {

class BubbleRequester;
class FlyingRewardCreator;

// One step of the ladder in the treats' popup. A tap shows its rewards.
class VuzezAriroRewardStateObject final : public engine::Component {
public:
    void Init(int stepIndex);
    void SetSelect(bool isSelect);
    void PlayAnimation(std::string_view animationName);
    void Release();

    void OnClick();
    engine::Button& ClaimButton() const { return *goClaim; }
    // Grants the step, if it waits.
    void OnClickRewardClaim();

    void Describe(engine::Fields& fields) override;

private:
    void ShowState();

    engine::Animator* animator = nullptr;
    engine::SceneObject* goSelect = nullptr;
    engine::Button* goClaim = nullptr;
    engine::SceneObject* goComplete = nullptr;
    engine::SceneObject* goEffect = nullptr;
    FlyingRewardCreator* flyingRewardCreator = nullptr;
    BubbleRequester* bubbleRequester = nullptr;
    int index = 0;
};

}  // namespace game
