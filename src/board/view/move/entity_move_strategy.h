#pragma once

#include "engine/core/tasks/task.h"
#include "engine/graphics/geometry.h"

namespace board {

class EntityView;
class PlayGameView;
class Tile;
class TileView;

enum class MovingState {
    READY = 0,
    PORTAL_IN = 1,
    PORTAL_OUT = 2,
    CONVEYOR_PORTAL = 3,
    MOVING = 4,
    FINISHED = 5,  // arrived in this frame
    DESTROYED = 6,
};

enum class MovingReason { NONE = 0, MOVE = 1, CONVEYOR = 2, SWAP = 3 };

// How the view of an entity gets from one tile to the next. Every view on the board has a strategy of its own
// and hands it the frames: BeforeGameUpdate moves the view, AfterGameUpdate brings it to rest once it has
// arrived.
class IEntityMoveStrategy {
public:
    virtual ~IEntityMoveStrategy() = default;

    virtual void OnCreate(EntityView& parent, Tile* tile) = 0;
    // Leaves the view where it is. Called again when a stopped view goes.
    virtual void OnDestroy() = 0;
    virtual void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) = 0;
    virtual void AfterGameUpdate(PlayGameView& playView, TileView& tileView) = 0;

    // The view already hangs under the tile `end`, in the place where it was seen last. The task says how
    // long the board waits for the move.
    virtual engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end, MovingReason reason) = 0;
    virtual engine::Task<> MoveWithDirection(engine::Vec2 direction, MovingReason reason) = 0;
    virtual engine::Task<> Conveyor(PlayGameView& playView, Tile& start, Tile& end) = 0;

    // None before OnCreate.
    virtual EntityView* ParentEntityView() const = 0;
    virtual board::MovingState MovingState() const = 0;
    virtual board::MovingReason MovingReason() const = 0;
    virtual bool IsMoving() const = 0;
    // In board units a second.
    virtual float Speed() const = 0;
    virtual void SetSpeed(float speed) = 0;
    // How far it still has to go.
    virtual float RemainingDistance() const = 0;
    // Where it is heading, of length 1; zero at rest.
    virtual engine::Vec2 OutDirection() const = 0;
};

}  // namespace board
