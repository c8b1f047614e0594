/*
 * Makes goal views for panels, removes them and finds the picture for a merge goal. The board's
 * factory creates the view, which is then given its theme. If the goal's entity has a source that
 * can still bring more of it, the view also receives a check that scans the board for that source.
 * The view asks it before it shows the tick, so a count of 0 is not taken as final too early.
 */
#include "game/views/goals/custom_view_factory.h"

#include "board/entities/special_pieces.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/entities/specials/rainbow_piece.h"
#include "board/level/model/missions.h"
#include "board/model/controller/game_controller.h"
#include "board/model/rules/mission.h"
#include "board/view/view_factory.h"
#include "resources/cache/sprite_cache_helper.h"

#include <algorithm>

namespace game {

namespace {

// What still brings more of the goal: as long as it stands, none of them is left only for now. A goal of so
// many is reached for good.
board::EntityIndex SourceOf(const board::Mission& mission) {
    using enum board::EntityIndex;
    // NONE means that no check is installed. That covers missions without an entity, missions that
    // are not about eliminating one, and entities without a source listed here. A NORMAL_SHADE
    // goal, for example, waits until no tile has a DESTROY_WITH_SHADE_BLOCKER_PIECE.
    const board::Entity* const goal = mission.MissionEntity();
    if (!goal || !dynamic_cast<const board::EliminateEntityMission*>(&mission)) return NONE;
    switch (goal->Index()) {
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

// Gives each pair of types a function of the same signature, so that the pairs can stand in one
// table of pointers.
template <typename First, typename Second>
bool ArePieces(const board::Entity& first, const board::Entity& second) {
    return first.As<First>() && second.As<Second>();
}

// A row tests the first entity against its left type and the second against its right, so the
// order of the arguments counts. Rows are tried from the top, and null means that none fits.
const char* MergeIconName(const board::Entity& first, const board::Entity& second) {
    using Line = board::LinePiece;
    using Bomb = board::BombPiece;
    using Rainbow = board::RainbowPiece;
    using Cross = board::CrossPiece;
    constexpr std::pair<decltype(&ArePieces<Line, Line>), const char*> icons[]{
        {ArePieces<Line, Line>, "icon_goal_l2"},       {ArePieces<Line, Bomb>, "icon_goal_dia_l"},
        {ArePieces<Line, Rainbow>, "icon_goal_l_rb"},  {ArePieces<Line, Cross>, "icon_goal_l_x"},
        {ArePieces<Bomb, Bomb>, "icon_goal_dia2"},     {ArePieces<Bomb, Rainbow>, "icon_goal_dia_rb"},
        {ArePieces<Bomb, Cross>, "icon_goal_dia_x"},   {ArePieces<Rainbow, Rainbow>, "icon_goal_rb_rb"},
        {ArePieces<Rainbow, Cross>, "icon_goal_x_rb"}, {ArePieces<Cross, Cross>, "icon_goal_x2"},
    };
    for (const auto& [fits, name] : icons) {
        if (fits(first, second)) return name;
    }
    return nullptr;
}

}  // namespace

CustomMissionView& CustomViewFactory::CreateMissionViewForUI(board::GameController& controller,
                                                             board::Mission& mission,
                                                             engine::SceneObject& parent,
                                                             const Theme* theme) {
    // The cast is not checked at run time: it relies on the board's factory making a
    // CustomMissionView for this mission.
    auto& view =
        static_cast<CustomMissionView&>(board::ViewFactory::CreateMissionView(controller, mission, parent));
    if (board::EntityView* const picture = view.EntityView()) picture->ResetRenderers("");
    view.InitView(theme);
    const board::EntityIndex source = SourceOf(mission);
    if (source != board::EntityIndex::NONE) {
        // Set after creation, because OnCreate clears the check. The source is copied, but the
        // controller is held by reference and must outlive the view's last question. The tiles are
        // read anew each time, so the answer follows the board.
        view.SetCheckOtherEntityFunc([&controller, source] {
            return std::ranges::none_of(
                controller.Tiles(), [source](const board::Tile* tile) { return tile->HasEntity(source); });
        });
    }
    return view;
}

// Addresses mission views only; the panel's other children are not asked to go.
void CustomViewFactory::ResetMissionsParent(engine::SceneObject& missionsParent) {
    for (board::MissionView* view : missionsParent.AllBelow<board::MissionView>())
        view->DestroySelf();
}

// One piece comes from the mission's entity, the other from its parameter. If either is missing,
// or the pair has no icon, the result is null, which callers must expect.
engine::SpriteRef CustomViewFactory::GetGoalSprite(board::MergeSpecialPieceMission& mission) {
    const auto* const parameter = dynamic_cast<const board::EntityAndGoalParameter*>(mission.GetParameter());
    if (!mission.MissionEntity() || !parameter || !parameter->entity) return nullptr;
    const char* const name = MergeIconName(*mission.MissionEntity(), *parameter->entity);
    return name ? resources::SpriteCacheHelper::Get(name) : nullptr;
}

}  // namespace game
