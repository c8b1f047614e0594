/*
 * Keeps a player's place in a row of missions: a stored index picks the mission, and the collect
 * event's counters hold the progress towards its goal. Once IsMissionClear holds, LeaveMission
 * carries the surplus into the next mission or marks the row as finished. The rest derives days
 * and weeks from Now, and a path from the highest cleared level.
 */
#include "game/meta/events/core/ladder_event.h"

#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "platform/time/time_helper.h"

#include <fmt/format.h>

namespace game {

LadderEvent::LadderEvent(std::string typeName, ContentsOpenHelper::Contents contents,
                         std::vector<MissionData> missions)
    : CollectEventController(std::move(typeName)), contents(contents), missionDataList(std::move(missions)) {}

int LadderEvent::Index() const {
    // With five missions a stored 7 reads as 4. The row needs at least one mission, or the upper
    // bound would be -1.
    return GetIntInRange(TypeName() + "_INDEX", 0, MissionCount() - 1);
}

void LadderEvent::SetIndex(int index) {
    PrefsHelper::SetInt(TypeName() + "_INDEX", index);
}

bool LadderEvent::IsMissionClear() const {
    return TotalCount() != AllClearTotal && IsClearCurrentQuest(ProgressType::Total);
}

void LadderEvent::UpdateShownProgress() {
    UpdateIconProgress();
    UpdatePopupProgress();
}

void LadderEvent::LeaveMission() {
    const bool isLast = IsLastMission();
    const int goal = GoalCount();
    // A total of 130 with a goal of 100 leaves 30. The index moves last, because GoalCount and
    // IsLastMission both follow it.
    SetTotalCount(isLast ? AllClearTotal : TotalCount() - goal);
    SetIconCount(isLast ? goal : 0);
    SetPopupCount(isLast ? goal : 0);
    if (!isLast) SetIndex(Index() + 1);
}

bool LadderEvent::IsBeforeFriday() const {
    using platform::TimeHelper;
    return TimeHelper::DayOfWeekIndex(Now().DayOfWeek()) < TimeHelper::DayOfWeekIndex(std::chrono::Friday);
}

engine::DateTime LadderEvent::Next(std::chrono::weekday day) const {
    const engine::DateTime tomorrow = Today() + std::chrono::days(1);
    // Weekdays subtract to 0 to 6 days. Asked on a Wednesday for Wednesday, it adds 6 to Thursday
    // and lands a week from today.
    return tomorrow + (day - tomorrow.DayOfWeek());
}

int LadderEvent::WeeksSince(std::chrono::year_month_day first) const {
    return Now().WeekOfYear() - engine::DateTime(first).WeekOfYear();
}

std::string LadderEvent::StagePath() {
    return fmt::format("/000_NORMAL/000_NORMAL/{}", PlayerInfo::HighestClearedLevelIndex() + 1);
}

}  // namespace game
