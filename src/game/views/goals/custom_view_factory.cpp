#include "game/views/goals/custom_view_factory.h"

#include "board/model/controller/game_controller.h"
#include "board/model/rules/mission.h"
#include "board/view/view_factory.h"

#include <algorithm>

namespace game {

namespace {

// Some goals lie under others that must go first.
board::EntityIndex CoverOf(board::EntityIndex goal) {
    using enum board::EntityIndex;
    switch (goal) {
        case NORMAL_SHADE:
            return DESTROY_WITH_SHADE_BLOCKER_PIECE;
        case TREASURE_PIECE:
            return DESTROY_WITH_SPREAD_TREASURE_PIECE;
        case PASSABLE_BLOCKER_LOCK:
            return DESTROY_WITH_PASSABLE_BLOCKER_LOCK_PIECE;
        default:
            return NONE;
    }
}

}  // namespace

CustomMissionView& CustomViewFactory::CreateMissionViewForUI(board::GameController& controller,
                                                             board::Mission& mission,
                                                             engine::SceneObject& parent,
                                                             const Theme* theme) {
    auto& view =
        static_cast<CustomMissionView&>(board::ViewFactory::CreateMissionView(controller, mission, parent));
    if (board::EntityView* const picture = view.EntityView()) picture->ResetRenderers("");
    view.InitView(theme);
    const board::Entity* const goal = mission.MissionEntity();
    const board::EntityIndex cover = goal ? CoverOf(goal->Index()) : board::EntityIndex::NONE;
    if (cover != board::EntityIndex::NONE) {
        view.SetCheckOtherEntityFunc([&controller, cover] {
            return std::ranges::none_of(controller.Tiles(),
                                        [cover](const board::Tile* tile) { return tile->HasEntity(cover); });
        });
    }
    return view;
}

void CustomViewFactory::ResetMissionsParent(engine::SceneObject& missionsParent) {
    for (board::MissionView* view : missionsParent.AllBelow<board::MissionView>())
        view->DestroySelf();
}

}  // namespace game
