#pragma once

#include "board/entities/blockers/check_grow_step.h"

namespace game {

// After a move that broke no chocolate one more grows, on any tile beside it that lets it.
class CustomCheckGrowStep final : public board::CheckGrowStep {
public:
    CustomCheckGrowStep() : CheckGrowStep(0) {}

    engine::Task<board::StepResult> Activate(board::PlayGameController& controller, bool timePaused) override;
    // A lock that breaks over a chocolate has not harmed it.
    void OnDestroyEntity(board::Tile& tile, board::Entity& entity) override;

protected:
    engine::Task<> Grow(board::PlayGameController& controller, int growCount) override;
    bool CanCreateGrowPiece(board::Tile& tile) const override;

private:
    static bool CheckLock(const board::Entity& entity);
};

}  // namespace game
