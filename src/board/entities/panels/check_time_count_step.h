#pragma once

#include "board/entities/after_match_step.h"

namespace board {

// Counts the time bombs down. One at 0 loses the level, unless it is won by then.
class CheckTimeCountStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    // Also a tile whose creator may make one.
    bool IsValidForStep(const Tile& tile) const override;

private:
    static bool CheckTimeOver(PlayGameController& controller, bool timePaused);
};

}  // namespace board
