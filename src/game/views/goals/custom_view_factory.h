#pragma once

#include "game/views/goals/custom_mission_view.h"

namespace board {
class GameController;
}

namespace game::CustomViewFactory {

// A goal for a panel: it is drawn with the canvas that the parent belongs to.
CustomMissionView& CreateMissionViewForUI(board::GameController& controller, board::Mission& mission,
                                          engine::SceneObject& parent, const Theme* theme = nullptr);
// Takes the goals off a panel.
void ResetMissionsParent(engine::SceneObject& missionsParent);

}  // namespace game::CustomViewFactory
