/*
 * Checks the tile and entity views that the editor uses, and the touch handlers that pick tiles
 * from them. The fixture makes its own tile views on a separate page for the tiles of a stage's
 * board, and hides the stage's view so that it does not get in the way. Tests set fingers and
 * mouse buttons on the stage's input, run frames of its loop, and then look at the views or at the
 * tiles a handler reports. Views come from the pool, so one that has been used must start afresh
 * in the next mode.
 */
#include "board/view/input/input_handler.h"
#include "board/view/tile_debug_view.h"
#include "board/view/view_factory.h"
#include "engine/scene/box_collider.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/image.h"
#include "resources/pool/pool.h"
#include "support/board_stage.h"
#include "support/pictures.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using engine::MouseButton;
using testing::ElementsAre;

// A board as the editor draws it.
class EditorViewsTest : public testing::Test {
protected:
    EditorViewsTest() {
        stage.view->Object().SetActive(false);
        page.Add<engine::SpriteDrawer>().SetSprite("background_play");
        for (Tile* tile : stage.board->Tiles()) {
            // A view's position in this vector doubles as its tile's index. Rows count from the
            // bottom, so on this board, four wide, tile 6 is (2,1) and the top row starts at 8.
            TileView& view = *tiles.emplace_back(resources::Pool::GetItem<TileView>("Tile", &page));
            view.OnCreate(*tile, stage.view->GetTilePosition(*tile) - stage.view->GetCenterVector(),
                          DrawMode::EDITOR);
            for (Entity* entity : tile->Entities())
                view.AddEntityView(ViewFactory::CreateEntityView(tile, *entity, DrawMode::EDITOR));
        }
    }
    // This runs before the members go, so the stage is still there while the views are destroyed.
    // A test that destroys a view itself has to put another in its slot.
    ~EditorViewsTest() override {
        for (TileView* view : tiles)
            view->DestroySelf();
    }

    engine::Vec2 Middle(size_t tile) const { return tiles[tile]->Object().WorldPosition().Flat(); }
    // One frame: the indices of the tiles that the handler reports.
    std::vector<int> Poll(InputHandler& handler) {
        stage.loop.RunFrame();
        std::vector<int> indices;
        // One touch is taken per call, so two gestures that finish in the same frame need two
        // polls.
        if (const std::optional<TouchData> touch = handler.Update()) {
            for (const auto& object : touch->selectedObjects)
                indices.push_back(object->Get<TileView>()->Tile().Index());
            // This ends the gesture: after a drag has been reported, lifting the same finger
            // reports nothing more.
            handler.RemoveTouchInfo(touch->touchId);
        }
        return indices;
    }

    game::BoardStage stage{{"#|01", "2344", "0123"}};
    engine::Input& input = stage.scene.Input();
    engine::SceneObject& page = stage.scene.Root().AddChild("Editor");
    std::vector<TileView*> tiles;
};

TEST_F(EditorViewsTest, TilesShowHolesGravityPlacesAndBorders) {
    const auto cell = [&](size_t tile) {
        return tiles[tile]->Object().GetBelow<engine::SpriteDrawer>()->Shown()->name;
    };
    EXPECT_THAT((std::array{cell(8), cell(9), cell(10)}),
                ElementsAre("editor_immovable", "editor_empty", "board_cell"));

    TileDebugView& overlay = *tiles[6]->DebugView();
    tiles[6]->Tile().SetDropDirections({Direction::LEFT, Direction::DOWN_LEFT});
    tiles[6]->OnUpdateTile(tiles[6]->Tile(), DrawMode::EDITOR);
    EXPECT_TRUE(overlay.Object().Find("Left")->IsActive());
    EXPECT_FALSE(overlay.Object().Find("Down")->IsActive());
    // Each call switches between the place and the index, so the third gives the first text again.
    for (const char* text : {"(2,1)", " 6 ", "(2,1)"}) {
        overlay.ActivateCoordinateText(true);
        EXPECT_EQ(overlay.Object().GetBelow<engine::TextLabel>()->Text(), text);
    }

    overlay.SetBorderActive(true);
    overlay.SetBorderTingle(true);
    overlay.SetBorderTingle(true);
    std::vector<float> angles;
    // The angle is read at 0, 0.27 and 0.54 seconds, half a turn on each time. Switching the
    // tingle on twice must not upset that rhythm.
    for (int step = 0; step < 3; ++step, stage.loop.RunFor(0.27))
        angles.push_back(overlay.Object().Find("Selection")->LocalAngles().z);
    EXPECT_THAT(angles, ElementsAre(0, 180, 0));

    tiles[1]->DebugView()->SetSecondBorderActive(true);
    tiles[3]->DebugView()->ActivateTutorialCurtain(true);
    game::SavePicture(stage.scene, "editor_tiles");
    overlay.ResetBorder();
    EXPECT_FALSE(overlay.IsBorderTingle() || overlay.IsBorderActive());
}

TEST_F(EditorViewsTest, TheCurtainTakesTheTouchesAndIsPaintedWithTheMouse) {
    for (TileView* view : tiles)
        view->DebugView()->EnableTutorialCurtain(true);
    EXPECT_FALSE(InputHandler::Raycast(Middle(0)));
    const auto isOn = [&](size_t tile) { return tiles[tile]->DebugView()->IsOnTutorialCurtain(); };
    // A frame follows the press and another the move, so that they are seen as separate steps. The
    // wait at the end lets the release be handled before the views are asked.
    const auto drag = [&](size_t from, size_t to) {
        input.SetButton(MouseButton::Main, true);
        input.TouchDown(0, Middle(from));
        stage.loop.RunFrame();
        input.TouchMove(0, Middle(to));
        stage.loop.RunFrame();
        input.SetButton(MouseButton::Main, false);
        input.TouchUp(0, Middle(to));
        stage.loop.RunFor(0.1);
    };
    for (const bool expected : {true, false}) {
        drag(0, 0);
        EXPECT_EQ(isOn(0), expected);
    }
    input.SetButton(MouseButton::Second, true);
    // With the second button held, passing over a tile is enough to paint it.
    for (const size_t tile : {1u, 2u}) {
        input.MovePointer(Middle(tile));
        stage.loop.RunFrame();
    }
    input.SetButton(MouseButton::Second, false);
    // Tile 3 was off and stays off although the press began there. Tile 1 keeps what the second
    // button painted.
    drag(3, 2);
    EXPECT_THAT((std::array{isOn(1), isOn(2), isOn(3)}), ElementsAre(true, false, false));

    // As the next level takes it from the pool.
    Tile& tile = tiles[0]->Tile();
    // The tile is read from the view before this, and the slot is refilled after it because the
    // destructor goes through the whole vector.
    tiles[0]->DestroySelf();
    tiles[0] = resources::Pool::GetItem<TileView>("Tile", &page);
    // A height of 300 is above the three rows, clear of the neighbours whose curtains are still
    // on.
    tiles[0]->OnCreate(tile, {0, 300}, DrawMode::GAME);
    EXPECT_EQ(InputHandler::Raycast(Middle(0)), &tiles[0]->Object());
    EXPECT_FALSE(tiles[0]->DebugView());
}

TEST_F(EditorViewsTest, EntitiesAboveTheChosenLayerAreHiddenAndThoseOfThePaletteCanBePicked) {
    EntityView& cube = *tiles[0]->EntityViews().at(0);
    // The argument is the highest layer to show: a piece is hidden at CONVEYOR and comes back at
    // PIECE.
    tiles[0]->UpdateAllEntities(Layer::CONVEYOR);
    EXPECT_FALSE(cube.Object().IsActive());
    tiles[0]->UpdateAllEntities(Layer::PIECE);
    EXPECT_TRUE(cube.Object().IsActive());
    EXPECT_EQ(cube.GetDisplayText(), "NORMAL_PIECE\n - color : 0\n");

    for (const DrawMode mode : {DrawMode::EDITOR_FOR_PLACEMENT, DrawMode::GAME}) {
        const ViewHolder view(&ViewFactory::CreateEntityView(nullptr, cube.Entity(), mode));
        view->Object().SetWorldPosition({0, 400});
        // The point is 25 to the right of the view's middle and 25 above it, so a collider has to
        // reach that far to be found.
        EXPECT_EQ(engine::ColliderAt(stage.scene, {25, 425}) != nullptr, mode != DrawMode::GAME);
    }
}

TEST_F(EditorViewsTest, AFingerTapsOneTileOrDrawsToASecond) {
    SingleTouch handler;
    input.TouchDown(3, Middle(1));
    EXPECT_THAT(Poll(handler), ElementsAre());
    input.TouchUp(3, Middle(1));
    EXPECT_THAT(Poll(handler), ElementsAre(1));

    input.TouchDown(3, Middle(1));
    Poll(handler);
    // Ten units aside is still tile 1, so nothing is reported. Reaching tile 2 completes the pair
    // at once, without waiting for the release.
    input.TouchMove(3, Middle(1) + engine::Vec2{10, 0});
    EXPECT_THAT(Poll(handler), ElementsAre());
    input.TouchMove(3, Middle(2));
    EXPECT_THAT(Poll(handler), ElementsAre(1, 2));
    input.TouchUp(3, Middle(2));
    EXPECT_THAT(Poll(handler), ElementsAre());

    // Under one id, a second press takes the first back.
    for (const int selected : {1, 0}) {
        // The touch is now filed under this name instead of the finger's number, and its release
        // is not reported.
        handler.SaveLastTouchId("kept");
        input.TouchDown(3, Middle(5));
        Poll(handler);
        input.TouchUp(3, Middle(5));
        EXPECT_THAT(Poll(handler), ElementsAre());
        EXPECT_EQ(handler.GetSelectedObjectCount("kept"), selected);
    }
}

TEST_F(EditorViewsTest, NoFingerSelectsThroughAPopup) {
    engine::SceneObject& popup = stage.scene.Root().AddChild("Popup");
    popup.Add<engine::Canvas>();
    engine::SceneObject& blocker = popup.AddChild("Blocker");
    blocker.Add<engine::LayoutRect>().SetSize({720, 1280});
    blocker.Add<engine::Image>();
    SingleTouch single;
    MultiTouch multi;
    for (InputHandler* handler : std::initializer_list<InputHandler*>{&single, &multi}) {
        input.TouchDown(3, Middle(1));
        Poll(*handler);
        EXPECT_EQ(handler->GetSelectedObjectCount("3"), 0);
        input.TouchUp(3, Middle(1));
        EXPECT_THAT(Poll(*handler), ElementsAre());
    }
}

TEST_F(EditorViewsTest, EachFingerSelectsWhereItIsAndNoGestureIsLost) {
    MultiTouch handler;
    for (const int finger : {0, 1, 2})
        input.TouchDown(finger, Middle(static_cast<size_t>(finger)));
    Poll(handler);
    // Tile 5 is right above tile 1. Completing this pair must leave the other two fingers pending.
    input.TouchMove(1, Middle(5));
    EXPECT_THAT(Poll(handler), ElementsAre(1, 5));
    // Both fingers lift before the same frame, so the second gesture has to be kept for the next
    // poll.
    input.TouchUp(0, Middle(0));
    input.TouchUp(2, Middle(2));
    EXPECT_THAT(Poll(handler), ElementsAre(0));
    EXPECT_THAT(Poll(handler), ElementsAre(2));
}

}  // namespace
}  // namespace board
