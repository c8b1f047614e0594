#pragma once

#include "engine/core/tasks/task.h"

namespace board {

class Entity;
class PlayGameController;
class Tile;

// Supplies the boosters that are put on the board outside a match, and hears what becomes of them.
class IBoosterCreatorListener {
public:
    // Another one is waiting.
    virtual bool CanCreate(PlayGameController& controller) = 0;
    // What to put on the tile, or none. It may be asked again for another tile.
    virtual Entity* GetCreateEntity(PlayGameController& controller, Tile& tile) = 0;
    virtual engine::Task<> AfterCreateBooster(engine::CancellationToken token) = 0;
    // For each booster.
    virtual int GetBonusScore() const = 0;

protected:
    ~IBoosterCreatorListener() = default;
};

}  // namespace board
