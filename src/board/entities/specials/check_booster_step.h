#pragma once

#include "board/entities/after_match_step.h"
#include "board/entities/booster_creator_listener.h"

#include <vector>

namespace board {

// Puts the boosters that the player has brought along on the board, in their order. Those that find no room
// wait for the next turn.
class CheckBoosterStep : public AfterMatchStep, public IBoosterCreatorListener {
public:
    // This very entity comes onto the board: it lives in the arena of the step's controller.
    void AddBooster(Entity& entity) { boosterEntities.push_back(&entity); }

    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const PlayGameController&) const override { return true; }
    void TakeOver(const AfterMatchStep& other) override;
    void MoveToCopy(BoardCopy& copy) override;

    bool CanCreate(PlayGameController&) override { return !boosterEntities.empty(); }
    // The first in the queue, where it stays. One whose colour was left open takes that of the tile's piece,
    // and throws std::logic_error when there is none.
    Entity* GetCreateEntity(PlayGameController& controller, Tile& tile) override;
    engine::Task<> AfterCreateBooster(engine::CancellationToken token) override;
    int GetBonusScore() const override { return 0; }

protected:
    const std::vector<Entity*>& BoosterEntities() const { return boosterEntities; }

private:
    std::vector<Entity*> boosterEntities;
};

}  // namespace board
