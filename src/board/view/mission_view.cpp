/*
 * Binds a goal to its picture and its label, and holds back new counts until the items have
 * arrived. RegisterMissionCounter queues an item with its count; FinishMissionCounter marks it and
 * releases counts from the front, up to the first item still under way.
 */
#include "board/view/mission_view.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>

namespace board {

void MissionView::OnCreate(board::Mission& newMission, board::EntityView* newEntityView) {
    mission = &newMission;
    entityView = newEntityView;
    if (newEntityView) newEntityView->Object().SetParent(Frame());
    // Entries left from an earlier goal would block the front of the queue.
    missionCounters.clear();
    ToggleGoalCount(true);
}

void MissionView::DestroySelf() {
    if (entityView) entityView->DestroySelf();
    resources::Pool::AbandonImmediate(Object());
}

void MissionView::DrawGoal(int missionCount) {
    goalCount->SetText(fmt::format("{}", missionCount));
}

void MissionView::DrawGoal(int missionCount, int missionTotalCount) {
    goalCount->SetText(fmt::format("{}/{}", missionCount, missionTotalCount));
}

void MissionView::ToggleGoalCount(bool shown) {
    goalCount->Object().SetActive(shown);
}

void MissionView::RegisterMissionCounter(const Entity* removedEntity, int missionCount) {
    missionCounters.push_back({removedEntity, missionCount});
}

// With A (5) and B (4) queued, B's arrival shows nothing, as A is still in front. A's arrival then
// draws 5 and 4.
void MissionView::FinishMissionCounter(const Entity* removedEntity) {
    for (MissionCounter& counter : missionCounters) {
        if (counter.removedEntity == removedEntity) counter.completed = true;
    }
    while (!missionCounters.empty() && missionCounters.front().completed) {
        const int count = missionCounters.front().missionCount;
        // Removed before the call, so an override no longer finds it in GetMissionCounterCount.
        missionCounters.pop_front();
        OnChangeMissionCount(count);
    }
}

void MissionView::Describe(engine::Fields& fields) {
    fields.Add("goalCount", goalCount);
}

}  // namespace board
