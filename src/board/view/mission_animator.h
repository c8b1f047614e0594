#pragma once

#include "board/view/entity_view.h"

namespace board {

class Mission;
class PlayGameView;

// Flies one collected item from the board to its goal. The item goes with the animator.
class MissionAnimator {
public:
    MissionAnimator() = default;
    MissionAnimator(const MissionAnimator&) = delete;
    MissionAnimator& operator=(const MissionAnimator&) = delete;
    virtual ~MissionAnimator() { DestroySelf(); }

    // The positions are the world's.
    virtual engine::Task<> Animate(PlayGameView& view, Mission& mission, Tile& tile, Entity* removedEntity,
                                   engine::Vec3 startPosition, engine::Vec3 goalPosition);
    virtual void DestroySelf();

protected:
    // The flying item: by default the goal's own picture.
    virtual EntityView* CreateMissionEntityView(PlayGameView& view, Mission& mission, Entity* removedEntity);

    EntityView* FlyingView() const { return entityView.Get(); }

private:
    engine::Handle<EntityView> entityView;
};

}  // namespace board
