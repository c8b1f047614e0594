#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animator;
class Button;
class TextLabel;
}  // namespace engine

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

}  // namespace game
