/*
 * Makes one strategy out of another and a list of components, so that its user deals with a single
 * object. Setting up, moves and frames reach both; the questions about the state, and SetSpeed, go
 * to the inner strategy alone.
 */
#pragma once

#include "board/view/move/entity_move_component.h"

#include <memory>
#include <vector>

namespace board {

// A strategy together with what is added to it.
class CompositeEntityMoveStrategy final : public IEntityMoveStrategy {
public:
    // The components may refer to the strategy.
    CompositeEntityMoveStrategy(std::unique_ptr<IEntityMoveStrategy> strategy,
                                std::vector<std::unique_ptr<IEntityMoveComponent>> components)
        : strategy(std::move(strategy)), components(std::move(components)) {}

    void OnCreate(EntityView& parent, Tile* tile) override;
    void OnDestroy() override;
    void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    // The components still see where it came from and why.
    void AfterGameUpdate(PlayGameView& playView, TileView& tileView) override;
    // The task is the inner strategy's: components return nothing and so cannot make the board
    // wait longer.
    engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end, board::MovingReason reason) override;
    engine::Task<> MoveWithDirection(engine::Vec2 direction, board::MovingReason reason) override;
    engine::Task<> Conveyor(PlayGameView& playView, Tile& start, Tile& end) override;

    EntityView* ParentEntityView() const override { return strategy->ParentEntityView(); }
    board::MovingState MovingState() const override { return strategy->MovingState(); }
    board::MovingReason MovingReason() const override { return strategy->MovingReason(); }
    bool IsMoving() const override { return strategy->IsMoving(); }
    float Speed() const override { return strategy->Speed(); }
    // The components are not told and have to ask the strategy for its speed.
    void SetSpeed(float speed) override { strategy->SetSpeed(speed); }
    float RemainingDistance() const override { return strategy->RemainingDistance(); }
    engine::Vec2 OutDirection() const override { return strategy->OutDirection(); }

private:
    // Declared before the components, because members are destroyed in reverse order: components
    // that refer to the strategy go first. Moving the pointer in keeps the strategy at its
    // address, so their references stay valid.
    std::unique_ptr<IEntityMoveStrategy> strategy;
    std::vector<std::unique_ptr<IEntityMoveComponent>> components;
};

}  // namespace board
