#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace game {

class FailInfoGaugeHandler;
class FailInfoHolder;

// Takes a player who wants to give a level up through up to three views, one at a time: the popup's own, what
// he would lose, and an event's step that he would miss.
class BasePenaltyPopupDepthHandler : public engine::Component {
public:
    // Shows the first.
    void Init();
    virtual void UnInit() {}
    // The next that applies now; false when none is left.
    bool TrySetNextView();
    void RefreshCurrentView();
    // From 1.
    int CurrentDepth() const { return currentDepth; }

    void Describe(engine::Fields& fields) override;

protected:
    virtual void PlayAppearAnim() = 0;
    virtual bool CanShowSecondView() const = 0;
    virtual bool CanShowThirdView() const;
    virtual void SetFirstView() = 0;
    virtual void SetSecondView() = 0;
    virtual void SetThirdView();

    engine::Animator* depthAnimator = nullptr;
    FailInfoHolder* failInfoHolder = nullptr;

private:
    bool CanShowView(int depth) const;

    FailInfoGaugeHandler* failInfoGaugeHandler = nullptr;
    int currentDepth = 1;
};

}  // namespace game
