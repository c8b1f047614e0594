#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
class Button;
class LayoutRect;
class TextLabel;
}  // namespace engine

// What stands around the list of the pass's main popup.

namespace game {

class Gauge;
class PremiumPassStep;

// The keys within the step in progress, and that step's number. A tap explains them.
class PremiumPassPopupGauge final : public engine::Component {
public:
    void Init(int stepIndex, const PremiumPassStep& step);
    // From the shown progress to the real one, filling once for each step on the way.
    engine::Task<> AnimProgressUI();

    void Describe(engine::Fields& fields) override;

private:
    void SetGaugeInstantly();
    void SetRightSide(int stepIndex, const PremiumPassStep& step);
    void AnimUpgradeTier(int stepIndex);

    engine::Button* button = nullptr;
    Gauge* gauge = nullptr;
    engine::TextLabel* tierText = nullptr;
    engine::Animator* animator = nullptr;
};

// Marks the row in progress. It lies in the list's content, above the rows.
class PremiumPassPopupLockLine final : public engine::Component {
public:
    void SetActive(bool isActive);
    void SetPos(int stepIndex, float stepHeight);
    // Until their states call CompleteOn and CompleteOff.
    engine::Task<> AnimLock();
    engine::Task<> AnimUnlock();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* myRectTf = nullptr;
    engine::Animator* animator = nullptr;
    engine::CompletionSource<bool> isOnTask, isOffTask;
};

class PremiumPassPopupActivateButton final : public engine::Component {
public:
    void Init();

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* goWhenNotPremiumUser = nullptr;
    engine::SceneObject* goWhenPremiumUser = nullptr;
};

// The great lock that springs open after an activation.
class PremiumPassPopupUnlock final : public engine::Component {
public:
    void SetCanvasLayer(const engine::Canvas& canvas);
    // Its animations must call ShineOff and Complete.
    engine::Task<> AnimPremiumUnlock();

    void Describe(engine::Fields& fields) override;

private:
    engine::Canvas* unlockCanvas = nullptr;
    engine::Animator* shineAnimator = nullptr;
    engine::Animator* premiumUnlockAnimator = nullptr;
    engine::CompletionSource<bool> isCompleteTask, isShineOffTask;
};

}  // namespace game
