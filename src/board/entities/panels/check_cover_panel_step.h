#pragma once

#include "board/entities/after_match_step.h"

namespace board {

// Lays a cover over each bare cube on a cover-making panel, also outside the camera.
class CheckCoverPanelStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;

protected:
    virtual bool CanMakeCover(const Tile& tile) const;
};

}  // namespace board
