/*
 * Fills a popup's list of goals from the controller of a play. UpdateMissions replaces the old
 * views with one for each mission and draws either the remaining count or the result.
 * UpdatePlayingMissions does the same for the controller that PlayerInfo knows.
 */
#include "game/play/popups/entry/missions_holder.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/mission.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/board/progress/player_info.h"
#include "game/ui/widgets/theme.h"
#include "game/views/goals/custom_view_factory.h"

namespace game {

void MissionsHolder::UpdateMissions(board::GameController* controller, MissionStateMark mark,
                                    const Theme& theme) {
    if (!controller) return;
    SetTheme(theme);
    // Without this, a second update would add its views to those of the first.
    DestroyMissions();
    for (board::Mission* mission : controller->Missions()) {
        if (!mission) continue;
        CustomMissionView& view = CreateMissionView(*controller, *mission, theme);
        // With 3 left, Count draws 3 and SuccessOrFail marks a miss. With 0 left, the goal counts
        // as reached.
        const int remaining = mission->GetRemainCount(*controller);
        if (mark == MissionStateMark::Count)
            view.DrawGoal(remaining);
        else
            view.ToggleResultIcons(remaining < 1);
    }
}

void MissionsHolder::UpdatePlayingMissions(MissionStateMark mark, const Theme& theme) {
    // The controller may be null when no play is running; UpdateMissions checks for that.
    UpdateMissions(PlayerInfo::TryToGetGameController(), mark, theme);
}

CustomMissionView& MissionsHolder::CreateMissionView(board::GameController& controller,
                                                     board::Mission& mission, const Theme& theme) {
    return CustomViewFactory::CreateMissionViewForUI(controller, mission, *missionsParent, &theme);
}

void MissionsHolder::SetTheme(const Theme& theme) {
    backgroundImage->SetSprite(theme.popupShortInnerImage);
    titleText->SetTint(theme.contentTextColor);
}

void MissionsHolder::DestroyMissions() {
    // The views go back through the factory that made them, and are not destroyed here.
    CustomViewFactory::ResetMissionsParent(*missionsParent);
}

int MissionsHolder::MissionCount() const {
    // Counts the views and not the controller's missions, so null missions, which get no view, are
    // left out.
    return missionsParent->ChildCount();
}

void MissionsHolder::Describe(engine::Fields& fields) {
    fields.Add("missionsParent", missionsParent)
        .Add("backgroundImage", backgroundImage)
        .Add("titleText", titleText);
}

}  // namespace game
