#pragma once

#include "engine/core/tasks/completion_source.h"
#include "engine/scene/component.h"

namespace engine {
class Animator;
class LayoutRect;
}  // namespace engine

namespace game {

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

}  // namespace game
