/*
 * Takes the place of a strategy that animates: the three ways to move all end in Teleport, which
 * hands back a task with nothing left to wait for. The queries answer as for a view at rest, with
 * no speed, distance, direction or reason, and a speed set from outside is ignored.
 */
#pragma once

#include "board/view/move/entity_move_strategy.h"

namespace board {

// Shows no way: the view is on its new tile at once.
class TeleportEntityMoveStrategy final : public IEntityMoveStrategy {
public:
    void OnCreate(EntityView& newParent, Tile* tile) override;
    void OnDestroy() override;
    void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    void AfterGameUpdate(PlayGameView&, TileView&) override {}
    engine::Task<> Move(PlayGameView&, Tile&, Tile& end, board::MovingReason) override {
        return Teleport(&end);
    }
    engine::Task<> MoveWithDirection(engine::Vec2, board::MovingReason) override {
        // No new tile is named here, so one that still has to be checked, or none, stays as it is.
        return Teleport(teleportedTile);
    }
    engine::Task<> Conveyor(PlayGameView&, Tile&, Tile& end) override { return Teleport(&end); }

    EntityView* ParentEntityView() const override { return parent; }
    board::MovingState MovingState() const override { return state; }
    board::MovingReason MovingReason() const override { return MovingReason::NONE; }
    bool IsMoving() const override { return false; }
    float Speed() const override { return 0; }
    void SetSpeed(float) override {}
    float RemainingDistance() const override { return 0; }
    engine::Vec2 OutDirection() const override { return {}; }

private:
    engine::Task<> Teleport(Tile* end);

    EntityView* parent = nullptr;
    board::MovingState state = MovingState::READY;
    Tile* teleportedTile = nullptr;  // the board is to look at it again in the next frame
};

}  // namespace board
