#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace game {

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
