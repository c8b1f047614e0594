#pragma once

#include "board/entities/after_match_step.h"

namespace board {

// Shuffles a board without moves. The play is lost when no order of its pieces offers one.
class CheckShuffleStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const PlayGameController&) const override { return true; }
    bool RunsInSimulation() const override { return false; }

protected:
    static bool NeedsShuffle(PlayGameController& controller);
    static engine::Task<StepResult> Shuffle(PlayGameController& controller);
};

}  // namespace board
