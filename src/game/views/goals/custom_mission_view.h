#pragma once

#include "board/view/mission_view.h"
#include "engine/graphics/color.h"

#include <functional>
#include <string>

namespace engine {
class Animator;
}

namespace game {

struct Theme;

enum class MissionBackgroundColor { NONE = 0, GREEN = 1, RED = 2 };

// A goal in the panel above the board or in the list of a popup: its picture with the number that is left,
// then a tick.
class CustomMissionView final : public board::MissionView {
public:
    void OnCreate(board::Mission& newMission, board::EntityView* newEntityView) override;
    using MissionView::DrawGoal;
    void DrawGoal(int missionCount) override;
    // On its own plate, for lists that show how far the player came.
    void DrawTotalGoal(int missionCount, int missionTotalCount);

    // A count of 0 gets its tick as soon as nothing holds it back any more.
    void FollowBoard();
    void ToggleSuccessIcons(bool success);
    // At the end of the level: one of the two marks in place of the number.
    void ToggleResultIcons(bool success);
    void ToggleMissionBackground(MissionBackgroundColor color);
    // Without a theme the count is written as the template has it.
    void InitView(const Theme* theme);
    // For the number of goals side by side.
    void ScaleTextSize(int totalMissionCount);
    // Something else must be true as well before the goal counts as reached.
    void SetCheckOtherEntityFunc(std::function<bool()> check) { checkOtherEntityFunc = std::move(check); }

    void Describe(engine::Fields& fields) override;

protected:
    engine::SceneObject& Frame() override { return *picture; }

private:
    bool IsOtherwiseReached() const { return !checkOtherEntityFunc || checkOtherEntityFunc(); }
    void ShowSuccess(bool shown);
    // Icons are drawn smaller than pieces.
    static void ScaleIconSize(board::EntityView& view);
    void SetupTheme(const Theme* theme);

    engine::SceneObject* picture = nullptr;
    engine::SceneObject* successIcon = nullptr;
    engine::SceneObject* failIcon = nullptr;
    engine::SceneObject* goalTotalBackground = nullptr;
    engine::SceneObject* backgroundGreen = nullptr;
    engine::SceneObject* backgroundRed = nullptr;
    engine::TextLabel* goalTotalCountText = nullptr;
    engine::Color goalTotalCountTextColorGreen, goalTotalCountTextColorRed;
    engine::TextLabel* goalCountText = nullptr;
    std::string plainTextMaterial;
    engine::Animator* animator = nullptr;
    std::function<bool()> checkOtherEntityFunc;
    bool isHeldBack = false;  // only by that
};

}  // namespace game
