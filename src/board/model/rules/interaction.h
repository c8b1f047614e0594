#pragma once

#include "board/model/grid/pool.h"
#include "engine/core/tasks/task.h"

#include <span>
#include <string>
#include <vector>

namespace board {

class PlayGameController;
class Tile;

// One unit of play that the PLAY state executes: the match of a group, a merge, a special piece that fires, a
// booster. Whoever holds it owns it; the PLAY state keeps it until its effect has ended.
class IInteraction : public Poolable {
public:
    // Its rank among the interactions that the board offers.
    virtual int Priority() const = 0;
    // What the player touched: one tile for a tap, two for a swap.
    virtual std::span<Tile* const> InputTiles() const = 0;
    // What it acts on.
    virtual std::span<Tile* const> TargetTiles() const = 0;
    // For logs.
    virtual std::string ToString() const = 0;

    virtual void PreExecute(PlayGameController&) {}
    // The effect. Ends when everything that it started has ended.
    virtual engine::Task<> Execute(PlayGameController& controller, int combo) = 0;
    // Right after Execute has returned, also when it threw.
    virtual void PostExecute(PlayGameController&) {}
};

// For logs: the tiles with commas between them.
std::string JoinTiles(std::span<Tile* const> tiles);

using InteractionPtr = Pooled<IInteraction>;
using Interactions = std::vector<InteractionPtr>;

}  // namespace board
