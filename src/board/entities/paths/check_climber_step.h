#pragma once

#include "board/entities/after_match_step.h"
#include "board/entities/paths/climber_strategies.h"

#include <memory>

namespace board {

// After a move: deals with the climbers at the top, lets the others rise, and makes new ones.
class CheckClimberStep : public AfterMatchStep {
public:
    // Without a strategy for the top, climbers stay there. The other two have defaults.
    explicit CheckClimberStep(std::unique_ptr<IClimberHandleTopStrategy> top,
                              std::unique_ptr<IClimberRiseStrategy> rise = nullptr,
                              std::unique_ptr<IClimberChangeStrategy> change = nullptr);

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override {
        return tile.HasEntity(EntityIndex::CLIMBER_PIECE);
    }

private:
    std::unique_ptr<IClimberHandleTopStrategy> climberHandleTopStrategy;
    std::unique_ptr<IClimberRiseStrategy> climberRiseStrategy;
    std::unique_ptr<IClimberChangeStrategy> climberChangeStrategy;
};

}  // namespace board
