#pragma once

#include "board/view/entity_view.h"
#include "engine/core/tasks/task.h"

namespace board {
class FlyAwayAttackData;
}

namespace game {

class CustomFlyAwayPiece;
class CustomFlyAwayPieceView;
class EffectGameView;

// Flies one fly-away to its target: it lifts off, swings out to one side, turns until it sees its target and
// dashes there. It holds no view of its target, so that this may change on the way.
class FlyAwayAnimator {
public:
    FlyAwayAnimator(EffectGameView& view, const board::FlyAwayAttackData& flight)
        : view(view), flight(flight) {}

    // Ends with the crash; the trail fades by itself. The animator has to live as long.
    engine::Task<> Animate();
    // Turns towards the flight's new target.
    void OnChangeTarget();

private:
    enum class Phase { RotateFirst, RotateAndFindTarget, MoveToTarget };

    board::ViewHolder CreateEntityView(CustomFlyAwayPiece& entity) const;
    engine::Task<> MakeBounce();
    // Also which way it swings out, and how far: inwards from the edges of the board.
    void SetTarget();
    // One frame. True when it has arrived.
    bool Fly(float seconds);
    bool MoveToTarget(float seconds);
    void Rotate(float seconds);
    void Place(engine::Vec2 position);
    void CreateCrashEffect() const;
    // Keeps the entity as long as its view.
    static engine::Task<> WaitTrailAndDestroy(std::unique_ptr<CustomFlyAwayPiece>, board::ViewHolder holder);

    EffectGameView& view;
    const board::FlyAwayAttackData& flight;
    CustomFlyAwayPieceView* piece = nullptr;

    Phase phase = Phase::RotateFirst;
    engine::Vec2 target;
    bool isFirstTarget = true;
    float heading = 45;  // in degrees from the right, counter-clockwise
    float angleSpeed = 0;
    float turned = 0;  // in this phase
    float swing = 0;
    float speed = 0;
};

}  // namespace game
