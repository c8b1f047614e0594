/*
 * Checks how the view of a goal counts down, swaps its count for a tick and looks in a list of the
 * interface, and how an item flies up to its goal. The fixture opens a board of three rows and
 * takes the view of its first mission; the tests drive that view, or views made for a list, by
 * direct calls. Where time matters, the stage or its loop is run on by hand before anything is
 * read.
 */
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "game/board/pieces/blockers/custom_treasure_piece.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/setup/custom_destroy_entity_mission.h"
#include "game/ui/widgets/theme.h"
#include "game/views/goals/custom_mission_view.h"
#include "game/views/goals/custom_view_factory.h"
#include "game/views/goals/mission_move_animator.h"
#include "support/board_stage.h"
#include "support/pictures.h"

#include <gmock/gmock.h>

namespace game {
namespace {

// The members below refer into stage, which is declared first so that it is built before them and
// goes after them.
class GoalTest : public testing::Test {
protected:
    BoardStage stage{{"012", "120", "201"}};
    CustomMissionView& goal =
        static_cast<CustomMissionView&>(*stage.view->GetMissionView(*stage.board->Missions()[0]));
    const std::string& shown = goal.Object().Find("Count")->Get<engine::TextLabel>()->Text();
    const board::Entity& a = *stage.board->GetTile(0, 0)->Piece();
    const board::Entity& b = *stage.board->GetTile(1, 0)->Piece();
    const board::Entity& c = *stage.board->GetTile(2, 0)->Piece();
};

TEST_F(GoalTest, CountsItemsInTheOrderInWhichTheyWereCollected) {
    goal.DrawGoal(8);
    goal.RegisterMissionCounter(&a, 7);
    goal.RegisterMissionCounter(&b, 6);
    goal.RegisterMissionCounter(&c, 5);
    // c arrives first, but a and b were registered before it, so its 5 has to wait and the label
    // keeps 8. a then brings 7, and b brings its 6 and the waiting 5 in one step, so the label
    // goes 8, 7, 5.
    goal.FinishMissionCounter(&c);
    EXPECT_EQ(shown, "8");
    goal.FinishMissionCounter(&a);
    EXPECT_EQ(shown, "7");
    goal.FinishMissionCounter(&b);
    EXPECT_EQ(shown, "5");
    EXPECT_EQ(goal.GetMissionCounterCount(), 0);
}

TEST_F(GoalTest, ATickTakesThePlaceOfTheCountUnlessSomethingElseIsLeft) {
    const engine::SceneObject& tick = *goal.Object().Find("Success");
    const engine::SceneObject& count = *goal.Object().Find("Count");
    bool isCovered = true;
    // Captures by reference, so the flip of isCovered below is seen at the next FollowBoard
    // without drawing the goal again. While the function returns false, a count of 0 gets no tick.
    goal.SetCheckOtherEntityFunc([&] { return !isCovered; });
    goal.DrawGoal(0);
    goal.FollowBoard();
    EXPECT_FALSE(tick.IsActive());
    EXPECT_TRUE(count.IsActive());
    isCovered = false;
    goal.FollowBoard();
    EXPECT_TRUE(tick.IsActive());
    EXPECT_FALSE(count.IsActive());
    // A count above 0 takes the tick away at once, with no FollowBoard in between.
    goal.DrawGoal(1);
    EXPECT_FALSE(tick.IsActive());
    EXPECT_TRUE(count.IsActive());
}

TEST_F(GoalTest, OnlyAGoalOfWhichMoreMayComeWaitsForItsSource) {
    board::Arena& arena = stage.board->Arena();
    stage.Put(0, 0, CustomDestroyWithSpreadTreasurePiece(1, 5, 1, 1));
    stage.Put(1, 0, CustomDestroyWithShadeBlockerPiece(1, 1, 1, 1));
    CustomDestroyEntityMission cakes(arena.Make<CustomTreasurePiece>(CustomTreasurePiece::Type::Cake));
    board::EliminateEntityMission bubbles(arena.Make<CustomNormalShade>(1));
    // Both goals are drawn with 0 left. The cakes get their tick at once, while the bubbles' tick
    // is held back with the shade blocker piece on the board.
    for (const auto& [mission, isReached] :
         {std::pair<board::Mission*, bool>(&cakes, true), {&bubbles, false}}) {
        CustomMissionView& listed = CustomViewFactory::CreateMissionViewForUI(
            *stage.board, *mission, stage.scene.Root().AddChild("List"), nullptr);
        listed.DrawGoal(0);
        EXPECT_EQ(listed.Object().Find("Success")->IsActive(), isReached);
        listed.DestroySelf();
    }
}

TEST_F(GoalTest, ListsShowItOnGreenOrRedInTheLettersOfTheThemeAndEnlargeIcons) {
    stage.view->CameraOffset().SetActive(false);
    stage.scene.Root().AddChild("Background").Add<engine::SpriteDrawer>().SetSprite("background_play");
    engine::SceneObject& list = stage.scene.Root().AddChild("List");
    list.Add<engine::Canvas>().SetSortingLayer("Front");
    list.SetLocalScale(2);
    const Theme theme = Theme::Load("Hard").value();
    using enum MissionBackgroundColor;
    for (const MissionBackgroundColor color : {NONE, GREEN, RED}) {
        CustomMissionView& listed = CustomViewFactory::CreateMissionViewForUI(
            *stage.board, *stage.board->Missions()[0], list, &theme);
        // Sets the views side by side: a color with the value 0 goes to -115, 1 to 0 and 2 to 115.
        listed.Object().SetLocalPosition({static_cast<float>(color) * 115 - 115, 0});
        engine::SceneObject& picture = listed.EntityView()->Object();
        EXPECT_EQ(picture.LocalScale().x, 1);
        if (color == NONE) {
            picture.Get<engine::SpriteDrawer>()->SetSprite("icon_goal_dia_l");
            // The sprite was swapped after the view was set up, so InitView has to run again
            // before the scale goes from 1 to 1.3.
            listed.InitView(&theme);
            EXPECT_EQ(picture.LocalScale().x, 1.3f);
            listed.DrawGoal(12);
        } else {
            listed.ToggleGoalCount(false);
            listed.DrawTotalGoal(color == GREEN ? 20 : 8, 20);
        }
        listed.ToggleMissionBackground(color);
        EXPECT_EQ(listed.Object().Find("Green")->IsActive(), color == GREEN);
        EXPECT_EQ(listed.Object().Find("Fail")->IsActive(), color == RED);
        EXPECT_EQ(listed.Object().Find("Count")->Get<engine::TextLabel>()->Style().material->name,
                  theme.contentTextMaterial);
    }
    stage.loop.RunFor(1);
    SavePicture(stage.scene, "goal_list");
    CustomViewFactory::ResetMissionsParent(list);
    EXPECT_EQ(list.ChildCount(), 0);
}

TEST_F(GoalTest, ALeapingItemClimbsFirstAndEndsInTheGoal) {
    const engine::Vec3 place{-300, 500, 0};
    for (const auto& [leap, height] : {std::pair(&MissionMoveAnimator::OutBackScaleUp, 200),
                                       std::pair(&MissionMoveAnimator::ElasticScaleUp, 120)}) {
        engine::SceneObject& item = stage.scene.Root().AddChild("Item");
        const engine::Tween flight = leap(place, item, 1);
        stage.RunFor(0.25);
        // The item must have gained height before it starts to move sideways toward x = -300.
        EXPECT_EQ(item.WorldPosition().x, 0);
        EXPECT_GT(item.WorldPosition().y, height);
        stage.RunFor(0.9);
        EXPECT_FALSE(flight.IsActive());
        EXPECT_LT((item.WorldPosition() - place).Flat().Length(), 0.01f);
        EXPECT_FLOAT_EQ(item.LocalScale().x, 0.85f);
    }
}

}  // namespace
}  // namespace game
