#pragma once

#include "engine/core/tasks/task.h"

#include <span>
#include <vector>

namespace board {

class BoardCopy;
class Entity;
class PlayGameController;
class Tile;

// UNCHANGED: there was nothing to do, and so PLAY has nothing to do afterwards.
enum class StepResult { FINISHED = 0, NEED_REFRESH = 1, WAIT_UPDATE = 2, GAME_OVER = 3, UNCHANGED = 4 };

// What happens on the board between two moves: one of the steps that a game state runs in order. Each
// controller has steps of its own.
class AfterMatchStep {
public:
    virtual ~AfterMatchStep() = default;

    // `timePaused`: the run follows no move (start, continue, booster), so counters of turns stand still.
    virtual engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) = 0;
    // The tile holds something that the step acts on.
    virtual bool IsValidForStep(const Tile&) const { return true; }
    // The step concerns the play as a whole.
    virtual bool IsValidForStep(const PlayGameController&) const { return false; }
    // The step only looks at the board. Once is enough while nothing changes.
    virtual bool OnlyLooks() const { return false; }
    // Also on copies that only try a move out, see GameState::PrepareSimulation.
    virtual bool RunsInSimulation() const { return true; }
    // These come at any time, also while the step itself runs.
    virtual void OnDestroyEntity(Tile&, Entity&) {}
    virtual void OnHitEntity(Entity&) {}
    // For a copy of the controller: take over what the same step of the other remembers from turn to turn.
    virtual void TakeOver(const AfterMatchStep&) {}
    // After that: the tiles and entities that it took over are still the other board's.
    virtual void MoveToCopy(BoardCopy&) {}

protected:
    // Those that IsValidForStep accepts, in their order.
    std::vector<Tile*> ValidTiles(std::span<Tile* const> tiles) const;
};

}  // namespace board
