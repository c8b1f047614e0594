#pragma once

#include "engine/graphics/sprite.h"
#include "game/views/goals/custom_mission_view.h"

namespace board {
class GameController;
class MergeSpecialPieceMission;
}  // namespace board

namespace game::CustomViewFactory {

// A goal for a panel: it is drawn with the canvas that the parent belongs to.
CustomMissionView& CreateMissionViewForUI(board::GameController& controller, board::Mission& mission,
                                          engine::SceneObject& parent, const Theme* theme = nullptr);
// Takes the goals off a panel.
void ResetMissionsParent(engine::SceneObject& missionsParent);
// The two pieces that are to be merged, in one picture. None for a pair that has no picture.
engine::SpriteRef GetGoalSprite(board::MergeSpecialPieceMission& mission);

}  // namespace game::CustomViewFactory
