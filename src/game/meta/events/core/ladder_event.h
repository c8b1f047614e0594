#pragma once

#include "game/meta/events/core/collect_event_controller.h"
#include "game/meta/home/progress/contents_open_helper.h"
#include "game/play/mission_data.h"

#include <limits>

namespace game {

// A collect event with a row of missions, each with a goal and rewards of its own. The total counts towards
// the current one and may pass its goal: the surplus goes into the next.
class LadderEvent : public CollectEventController, public IContentsToVisitPlayPageToOpenFirst {
public:
    // The total once the last mission is reached.
    static constexpr int AllClearTotal = std::numeric_limits<int>::max();

    const std::vector<MissionData>& MissionDataList() const { return missionDataList; }
    int MissionCount() const { return static_cast<int>(missionDataList.size()); }
    // Of the current mission. It stays at the last.
    int Index() const;
    void SetIndex(int index);
    const MissionData& CurrMissionData() const { return missionDataList[Index()]; }
    int GoalCount() const final { return CurrMissionData().count; }
    bool IsLastMission() const { return Index() + 1 >= MissionCount(); }

    // The goal is reached, and SetNextMission is due.
    bool IsMissionClear() const;
    virtual void SetNextMission() = 0;
    // The icon and the popup have both shown the total.
    void UpdateShownProgress();

    bool HasEverOpened() const final { return ContentsOpenHelper::HasEverOpened(contents); }
    void SetHasEverOpened(bool has) { ContentsOpenHelper::SetHasEverOpened(contents, has); }
    virtual std::string GetQuestIconSpriteName() const = 0;

protected:
    LadderEvent(std::string typeName, ContentsOpenHelper::Contents contents,
                std::vector<MissionData> missions);

    int MostCount() const final { return AllClearTotal; }
    // The counters' and the index's part of SetNextMission.
    void LeaveMission();

    bool IsBeforeFriday() const;
    // Its first moment. Of today's weekday: that of next week.
    engine::DateTime Next(std::chrono::weekday day) const;
    // For the logs. It starts again with each year.
    int WeeksSince(std::chrono::year_month_day first) const;
    static std::string StagePath();

private:
    const ContentsOpenHelper::Contents contents;
    const std::vector<MissionData> missionDataList;
};

}  // namespace game
