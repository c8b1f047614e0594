#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animator;
class Image;
class LayoutRect;
}  // namespace engine

namespace game {

class BubbleRequester;

// The medal at the end of a lane. A tap shows what its place earns.
class DevadOvizuPopupRankButton final : public engine::Component {
public:
    void Init(int rank);
    void AnimAppear(int rank);
    // Floats away, and switches itself off.
    void AnimDisappear();
    void OnClickButton();

    void Describe(engine::Fields& fields) override;

private:
    // Reports a place that has none.
    bool HasMedal() const;

    engine::LayoutRect* rectTransform = nullptr;
    engine::GroupOpacity* canvasGroup = nullptr;
    engine::Image* badgeImage = nullptr;
    BubbleRequester* bubbleRequester = nullptr;
    int myRank = 0;
};

// The player's chest. Claiming shows what is in it and closes the race popup; whoever opened that pays.
class DevadOvizuPopupRewardChest final : public engine::Component {
public:
    void SetActive(bool isShown);
    // In the lane's measures, with the button in front of the chest, so that a dog has room beside it.
    void StandAt(float x);
    void Init(int rank, int laneNumber);
    void AnimAppear(int rank, int laneNumber);
    void OnClickClaim();

    void Describe(engine::Fields& fields) override;

private:
    static engine::Task<> Claim();

    engine::Image* rewardChestImage = nullptr;
    engine::Image* shadowImage = nullptr;
    engine::SceneObject* goClaimButton = nullptr;
    engine::Animator* animator = nullptr;
    engine::SortingGroup* sortingGroup = nullptr;
};

}  // namespace game
