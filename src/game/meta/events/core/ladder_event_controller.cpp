/*
 * Runs a row of missions on top of a collect event: the index lives in the preferences under the
 * event's type name, and the goal and the counters belong to the mission it points at.
 * LeaveMission is the step from one mission to the next and expects a cleared one, since it takes
 * the whole goal off the total. The date helpers all start from Now, so they share its idea of the
 * day.
 */
#include "game/meta/events/core/ladder_event_controller.h"

#include "game/board/progress/player_info.h"
#include "game/board/storage/prefs_helper.h"
#include "platform/time/time_helper.h"

#include <fmt/format.h>

namespace game {

LadderEventController::LadderEventController(std::string typeName, ContentsOpenHelper::Contents contents,
                                             std::vector<MissionData> missions)
    : CollectEventController(std::move(typeName)), contents(contents), missionDataList(std::move(missions)) {}

int LadderEventController::Index() const {
    return GetIntInRange(TypeName() + "_INDEX", 0, MissionCount() - 1);
}

void LadderEventController::SetIndex(int index) {
    PrefsHelper::SetInt(TypeName() + "_INDEX", index);
}

bool LadderEventController::IsMissionClear() const {
    // A finished row holds AllClearTotal in place of a count, so it is ruled out first and is not
    // passed again.
    return TotalCount() != AllClearTotal && IsClearCurrentQuest(ProgressType::Total);
}

void LadderEventController::UpdateShownProgress() {
    UpdateIconProgress();
    UpdatePopupProgress();
}

void LadderEventController::LeaveMission() {
    const bool isLast = IsLastMission();
    // Read before anything is stored: after SetIndex the goal would be that of the next mission.
    const int goal = GoalCount();
    SetTotalCount(isLast ? AllClearTotal : TotalCount() - goal);
    // After the last mission the shown counts rest at the goal, which keeps the gauges full.
    // Otherwise they start at 0, and the surplus is still to be shown.
    SetIconCount(isLast ? goal : 0);
    SetPopupCount(isLast ? goal : 0);
    if (!isLast) SetIndex(Index() + 1);
}

bool LadderEventController::IsBeforeFriday() const {
    using platform::TimeHelper;
    // std::chrono::weekday has no less-than of its own, so both days are compared by the helper's
    // index.
    return TimeHelper::DayOfWeekIndex(Now().DayOfWeek()) < TimeHelper::DayOfWeekIndex(std::chrono::Friday);
}

engine::DateTime LadderEventController::Next(std::chrono::weekday day) const {
    const engine::DateTime tomorrow = Today() + std::chrono::days(1);
    return tomorrow + (day - tomorrow.DayOfWeek());
}

int LadderEventController::WeeksSince(std::chrono::year_month_day first) const {
    return Now().WeekOfYear() - engine::DateTime(first).WeekOfYear();
}

std::string LadderEventController::StagePath() {
    return fmt::format("/000_NORMAL/000_NORMAL/{}", PlayerInfo::HighestClearedLevelIndex() + 1);
}

}  // namespace game
