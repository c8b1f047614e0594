#pragma once

#include "board/entities/after_match_step.h"

#include <vector>

namespace board {

// Moves what rides the belts on by one tile. What leaves an end comes back at the begin of the same belt, or
// of the belt that shares its target index. One tile that cannot take part stops the whole loop.
class ConveyorStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;

private:
    static bool CanConveyor(const Tile* tile);
    // From the end against the riders' way; empty for a belt that cannot move. The ends of the belts that it
    // links to leave the list.
    static std::vector<Tile*> FindBelt(Tile& end, std::vector<Tile*>& endTiles);
    static void MoveRiders(const std::vector<Tile*>& belt);
};

}  // namespace board
