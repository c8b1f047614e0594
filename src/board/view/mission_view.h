#pragma once

#include "board/view/entity_view.h"

#include <deque>

namespace engine {
class TextLabel;
}

namespace board {

// Shows one goal of the level: what is to be collected, and how many are left.
//
// An item counts on the board at once, but here only when it has arrived. Counts appear in the order in which
// the items were collected, whatever order they arrive in.
class MissionView : public engine::Component {
public:
    board::Mission& Mission() const { return *mission; }
    // None for a goal without a picture of its own.
    board::EntityView* EntityView() const { return entityView.Get(); }

    virtual void OnCreate(board::Mission& newMission, board::EntityView* newEntityView);
    virtual void DestroySelf();

    virtual void DrawGoal(int missionCount);
    virtual void DrawGoal(int missionCount, int missionTotalCount);
    virtual void ToggleGoalCount(bool shown);
    virtual void OnChangeMissionCount(int missionCount) { DrawGoal(missionCount); }

    // The item has set out; `missionCount` are left with it.
    void RegisterMissionCounter(const Entity* removedEntity, int missionCount);
    // It has arrived.
    void FinishMissionCounter(const Entity* removedEntity);
    int GetMissionCounterCount() const { return static_cast<int>(missionCounters.size()); }

    void Describe(engine::Fields& fields) override;

protected:
    // The object under which the picture of the goal stands.
    virtual engine::SceneObject& Frame() { return Object(); }

private:
    struct MissionCounter {
        const Entity* removedEntity;
        int missionCount;
        bool completed = false;
    };

    engine::TextLabel* goalCount = nullptr;
    board::Mission* mission = nullptr;
    engine::Handle<board::EntityView> entityView;
    std::deque<MissionCounter> missionCounters;
};

// Marks the template of a goal that counts pieces by their colour.
class DestroyEntityByColorMissionView final : public engine::Component {};

}  // namespace board
