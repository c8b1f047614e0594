#pragma once

#include "engine/scene/component.h"
#include "game/meta/pass/track/shown_step.h"

namespace engine {
class Animator;
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

class BubbleRequester;
class PremiumPassPopupRewardDrawer;
class PremiumPassPopupStepLeftSide;
class PremiumPassPopupStepStateViewHandler;

// A row of the pass's list. It comes from the pool, which has ended its animations; Init sets all the rest.
class PremiumPassPopupRow : public engine::Component {
public:
    void SetWidth(float stepWidth);
    virtual void Init(int stepIndex, const PremiumPassStep& step);
    virtual void UnInit() = 0;
    // It has become the step in progress.
    virtual void AnimTierUnlock() = 0;
    virtual void AnimPremiumUnlock() = 0;

    PremiumPassPopupStepStateViewHandler& StateViewHandler() const { return *stateViewHandler; }

    void Describe(engine::Fields& fields) override;

protected:
    void FadeDimming();

    ShownStep shown;
    PremiumPassPopupStepStateViewHandler* stateViewHandler = nullptr;

private:
    void SetBg();

    engine::Image* lockBgImage = nullptr;
};

class PremiumPassPopupStepItem final : public PremiumPassPopupRow {
public:
    void Init(int stepIndex, const PremiumPassStep& step) override;
    void UnInit() override;
    void Refresh();

    void AnimTierComplete();
    void AnimPrevStep();
    void AnimTierUnlock() override;
    void AnimPremiumUnlock() override;

    void OnClickClaimButton();
    PremiumPassPopupRewardDrawer& RewardDrawer() const { return *rewardDrawer; }

    void Describe(engine::Fields& fields) override;

private:
    bool CanShowShine() const { return shown.IsReached() && !shown.IsReceived(); }
    void AnimClaim();
    engine::Task<> ChangeAfterLockFell();

    engine::SceneObject* goPattern = nullptr;
    engine::SceneObject* goLight = nullptr;
    PremiumPassPopupStepLeftSide* leftSide = nullptr;
    PremiumPassPopupRewardDrawer* rewardDrawer = nullptr;
    bool onClicked = false;
};

// The last row. Its reward is paid by whoever opened the popup, which closes for that.
class PremiumPassPopupSpecialRewardStepItem final : public PremiumPassPopupRow {
public:
    void Init(int stepIndex, const PremiumPassStep& step) override;
    void UnInit() override;

    void AnimComplete() { FadeDimming(); }
    void AnimTierUnlock() override;
    void AnimPremiumUnlock() override;

    void Describe(engine::Fields& fields) override;

private:
    void SetDescription();
    static void OnClickClaim();
    void OnClickSpecialRewardStep() const;

    engine::TextLabel* description = nullptr;
    BubbleRequester* bubbleRequester = nullptr;
    engine::SceneObject* goParticle = nullptr;
    engine::SceneObject* goLock = nullptr;
    engine::Animator* lockAnimator = nullptr;
};

}  // namespace game
