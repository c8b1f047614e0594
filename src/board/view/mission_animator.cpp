/*
 * Builds a view of the goal's entity, sets it at the start of the flight and waits until that
 * view's own reaction has played out. The handle keeps the view in between, so that DestroySelf
 * can also remove it halfway.
 */
#include "board/view/mission_animator.h"

#include "board/model/rules/mission.h"
#include "board/view/play_game_view.h"
#include "board/view/view_factory.h"

namespace board {

engine::Task<> MissionAnimator::Animate(PlayGameView& view, Mission& mission, Tile& tile,
                                        Entity* removedEntity, engine::Vec3 startPosition,
                                        engine::Vec3 goalPosition) {
    entityView = CreateMissionEntityView(view, mission, removedEntity);
    // A mission without an entity has nothing to fly, so the task ends at once.
    if (!entityView) co_return;
    entityView->Object().SetParent(view.CameraOffset());
    entityView->Object().SetWorldPosition(startPosition);
    co_await entityView->React(entityView->OnAchieveMission(view, goalPosition, tile, removedEntity));
    DestroySelf();
}

void MissionAnimator::DestroySelf() {
    // Empty before a flight and after a finished one; the destructor comes here again.
    if (entityView) entityView->DestroySelf();
    entityView = nullptr;
}

EntityView* MissionAnimator::CreateMissionEntityView(PlayGameView&, Mission& mission, Entity*) {
    // No copy: the board's arena would keep one for every flight.
    Entity* const goal = mission.MissionEntity();
    if (!goal) return nullptr;
    EntityView& flying = ViewFactory::CreateEntityView(nullptr, *goal, DrawMode::MISSION);
    flying.ResetRenderers("MissionEffect");
    return &flying;
}

}  // namespace board
