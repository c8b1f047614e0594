#pragma once

#include "board/view/entity_view.h"

#include <optional>
#include <vector>

namespace board {

// Moves a view along the tiles that its entity has passed, faster and faster. The board doesn't wait for it:
// on the board an entity has long arrived while its view still falls, and further tiles join the end of the
// way.
class SpeedEntityMoveStrategy : public IEntityMoveStrategy {
public:
    struct Speeds {
        float endDropSpeed = 1000;
        float startDropSpeed = 500;
        float dropAcceleration = 2000;
        float swapSpeed = 200;
    };

    explicit SpeedEntityMoveStrategy(const Speeds& speeds) : speeds(speeds) {}

    void OnCreate(EntityView& parent, Tile* tile) override;
    void OnDestroy() override;
    void BeforeGameUpdate(PlayGameView& playView, TileView& tileView) override;
    void AfterGameUpdate(PlayGameView& playView, TileView& tileView) override;
    engine::Task<> Move(PlayGameView& playView, Tile& start, Tile& end,
                        board::MovingReason newReason) override;
    engine::Task<> MoveWithDirection(engine::Vec2 direction, board::MovingReason newReason) override;
    engine::Task<> Conveyor(PlayGameView& playView, Tile& start, Tile& end) override;

    EntityView* ParentEntityView() const override { return parent; }
    board::MovingState MovingState() const override { return path.empty() ? state : path.front().state; }
    board::MovingReason MovingReason() const override { return reason; }
    bool IsMoving() const override { return !path.empty(); }
    float Speed() const override { return speed; }
    void SetSpeed(float newSpeed) override { speed = newSpeed; }
    float RemainingDistance() const override;
    engine::Vec2 OutDirection() const override { return outDirection; }

protected:
    // How far the view may go in this frame.
    virtual float LimitStep(PlayGameView&, TileView&, float step) const { return step; }

    virtual void Accelerate(float seconds);
    // In the middle of its tile at once, whatever way was left.
    void Arrive();
    const Speeds& AllSpeeds() const { return speeds; }

private:
    // A straight piece of the way, in the coordinates of the tile that the view stands on now.
    struct Leg {
        engine::Vec2 from, to;
        board::MovingState state = MovingState::MOVING;
    };

    void SetOut(board::MovingReason newReason);
    void AddLeg(PlayGameView& playView, const Tile& start, const Tile& end);
    // Away from one tile and into the other, which lies elsewhere.
    void AddPassage(PlayGameView& playView, const Tile& start, const Tile& end, engine::Vec2 out,
                    engine::Vec2 in);
    // The view comes in at the start of a belt while a copy of it leaves at the end of the last one.
    void JumpToBelt(PlayGameView& playView, engine::Vec2 out, engine::Vec2 in);
    engine::Vec2 ShiftTo(PlayGameView& playView, const Tile& start, const Tile& end);
    void Advance(float distance);

    Speeds speeds;
    EntityView* parent = nullptr;
    board::MovingState state = MovingState::READY;
    board::MovingReason reason = MovingReason::NONE;
    float speed = 0;
    engine::Vec2 outDirection;
    std::vector<Leg> path;
    float travelled = 0;      // of the first leg
    bool isDiagonal = false;  // it has the material for that
    std::optional<ViewHolder> portalInView;
    engine::Vec2 portalInDirection;
};

}  // namespace board
