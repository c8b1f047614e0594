/*
 * Shows one goal: its picture, the number left, the tick or cross, and a coloured plate. When the
 * count reaches 0, an optional extra check decides whether the tick may appear. If the check
 * refuses, the view remembers that it is held back, and FollowBoard asks again until the check
 * agrees. The marks shown at the end of a level go through the same check.
 */
#include "game/views/goals/custom_mission_view.h"

#include "board/model/rules/mission.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "game/ui/widgets/theme.h"

#include <fmt/format.h>

namespace game {

using namespace engine;

// Puts the view back to its first state. This also clears the extra check, so
// SetCheckOtherEntityFunc has to be called after creation.
void CustomMissionView::OnCreate(board::Mission& newMission, board::EntityView* newEntityView) {
    MissionView::OnCreate(newMission, newEntityView);
    checkOtherEntityFunc = nullptr;
    isHeldBack = false;
    animator->Play("idle");
    successIcon->SetActive(false);
    failIcon->SetActive(false);
    goalTotalBackground->SetActive(false);
    ToggleMissionBackground(MissionBackgroundColor::NONE);
}

void CustomMissionView::DrawGoal(int missionCount) {
    // Drawing the initial count leaves the idle animation alone; a different count plays the
    // collecting one.
    if (missionCount != Mission().GetInitialGoalCount()) animator->Play("get");
    // The check runs only once the count is below 1. If it says no, the number 0 stays visible and
    // the goal is held back.
    const bool isCollected = missionCount < 1, isReached = isCollected && IsOtherwiseReached();
    isHeldBack = isCollected && !isReached;
    ToggleSuccessIcons(isReached);
    MissionView::DrawGoal(missionCount);
}

// Can be called again and again: the flag falls with the first success, so the tick's entrance is
// not restarted.
void CustomMissionView::FollowBoard() {
    if (!isHeldBack || !IsOtherwiseReached()) return;
    isHeldBack = false;
    ToggleSuccessIcons(true);
}

void CustomMissionView::DrawTotalGoal(int missionCount, int missionTotalCount) {
    goalTotalBackground->SetActive(true);
    goalTotalCountText->SetText(fmt::format("{}/{}", missionCount, missionTotalCount));
}

void CustomMissionView::ToggleSuccessIcons(bool success) {
    ShowSuccess(success);
    failIcon->SetActive(false);
    ToggleGoalCount(!success);
}

// A success that the check denies is shown as a failure. The number is hidden either way.
void CustomMissionView::ToggleResultIcons(bool success) {
    const bool reached = success && IsOtherwiseReached();
    ShowSuccess(reached);
    failIcon->SetActive(!reached);
    ToggleGoalCount(false);
}

void CustomMissionView::ShowSuccess(bool shown) {
    successIcon->SetActive(shown);
    // The animator is optional: an icon without one simply appears.
    if (Animator* const entrance = successIcon->Get<Animator>(); shown && entrance) entrance->Play("play");
}

// NONE hides both plates and leaves the text's tint as it was. RED raises the fail mark too, while
// the other two do not touch it.
void CustomMissionView::ToggleMissionBackground(MissionBackgroundColor color) {
    backgroundGreen->SetActive(color == MissionBackgroundColor::GREEN);
    backgroundRed->SetActive(color == MissionBackgroundColor::RED);
    if (color == MissionBackgroundColor::GREEN) goalTotalCountText->SetTint(goalTotalCountTextColorGreen);
    if (color == MissionBackgroundColor::RED) {
        goalTotalCountText->SetTint(goalTotalCountTextColorRed);
        failIcon->SetActive(true);
    }
}

// A goal may have no entity view, and then there is no icon to scale.
void CustomMissionView::InitView(const Theme* theme) {
    if (EntityView()) ScaleIconSize(*EntityView());
    SetupTheme(theme);
}

void CustomMissionView::SetupTheme(const Theme* theme) {
    goalCountText->SetFontMaterial(theme ? theme->contentTextMaterial : plainTextMaterial);
}

// The first sprite found decides for the whole view. Unless its name starts with "icon_", the
// scale is left as it is.
void CustomMissionView::ScaleIconSize(board::EntityView& view) {
    const std::vector<SpriteDrawer*> sprites = view.Object().AllBelow<SpriteDrawer>();
    if (!sprites.empty() && sprites[0]->Shown() && sprites[0]->Shown()->name.starts_with("icon_"))
        view.Object().SetLocalScale(1.3f);
}

// One to three goals get scale 1, four get 1.1. Other numbers are logged and change nothing.
void CustomMissionView::ScaleTextSize(int totalMissionCount) {
    if (totalMissionCount < 1 || totalMissionCount > 4)
        return foundation::QorviLogger::LogWarning(
            fmt::format("A goal's count has no size for {} goals", totalMissionCount));
    goalCountText->Object().SetLocalScale(totalMissionCount > 3 ? 1.1f : 1);
}

void CustomMissionView::Describe(Fields& fields) {
    MissionView::Describe(fields);
    fields.Add("picture", picture)
        .Add("successIcon", successIcon)
        .Add("failIcon", failIcon)
        .Add("goalTotalBackground", goalTotalBackground)
        .Add("backgroundGreen", backgroundGreen)
        .Add("backgroundRed", backgroundRed)
        .Add("goalTotalCountText", goalTotalCountText)
        .Add("goalTotalCountTextColorGreen", goalTotalCountTextColorGreen)
        .Add("goalTotalCountTextColorRed", goalTotalCountTextColorRed)
        .Add("goalCountText", goalCountText)
        .Add("plainTextMaterial", plainTextMaterial)
        .Add("animator", animator);
}

}  // namespace game
