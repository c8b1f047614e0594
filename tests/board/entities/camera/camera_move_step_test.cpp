/*
 * Checks how the camera limits play to one area at a time, when it passes to the next, and where a
 * chasing window stands inside its area. Areas, shades and locks are set up first, and Start is
 * called before the playing tiles or the window are read. The shades drive everything: an area is
 * done when its own are gone, and a chasing window follows the nearest one left.
 */
#include "board/entities/camera/camera_move_step.h"

#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/collectors/collect_color_lock.h"
#include "board/entities/locks/covers.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

// An area that asks for the shades in it.
CameraDetailParameter& AddCameraArea(FrameworkPlay& play, MinMax x, MinMax y) {
    // The reference points into cameraDetails, so a later emplace_back may invalidate it. A test
    // with several areas should keep just the one from its last call.
    CameraDetailParameter& area =
        play.Setting<CameraParameter>(GlobalSettingIndex::CAMERA).cameraDetails.emplace_back();
    area.x = x;
    area.y = y;
    area.missions = {nullptr, play.board->Arena().Make<EliminateEntityMission>(
                                  play.game->templates.at(EntityIndex::NORMAL_SHADE))};
    return area;
}

TEST(CameraTest, ClearsAnAreaThatIsDoneAndPassesToTheNext) {
    for (const CameraType type : {CameraType::STATIC, CameraType::CHASE_MISSION}) {
        FrameworkPlay play({"012012012012"});
        AddCameraArea(play, {0, 2}, {0, 0});
        CameraDetailParameter& last = AddCameraArea(play, {3, 11}, {0, 0});
        last.cameraType = type;
        last.searchDirection = SearchDirection::LEFT_TO_RIGHT;
        play.Put<NormalShade>(0, 0, 1);
        play.Put<FixedBlockerPiece>(2, 0, 5);
        play.Put<FixedBlockerPiece>(4, 0, 5);
        const auto& lock = play.Put<CollectColorLock>(5, 0, 5, ColorIndex(0));
        play.Start();
        EXPECT_EQ(play.board->PlayingTiles().size(), 3u);
        EXPECT_FALSE(play.board->HandleUserInput(play.At(3, 0).AsSpan()));

        // The hit takes the shade and so finishes the first area. Clearing it removes the blocker
        // on (2, 0) in spite of its durability of 5, but leaves the bare 1. The lock in the next
        // area stays at 5, although the cube hit was of its colour.
        play.Hit(0, 0);
        EXPECT_EQ(play.board->PlayingTiles().size(), 9u);
        EXPECT_EQ(lock.Durability(), 5);
        // The last area stays, and is not cleared.
        play.PassTurn();
        EXPECT_EQ(play.board->CurrentCameraDetailParameter(), &last);
        EXPECT_THAT(play.Picture(), testing::ElementsAre(".1.0X2012012"));
    }
}

TEST(CameraTest, ChaseWindowStopsShortOfTheFirstMissionEntityAndStaysInItsArea) {
    // The window is nine tiles long. Going up with offset 2 and a shade at 5 it starts at 5 - 2 =
    // 3, and a shade at 1 is held to 0. Going down, the shade at 18 is its upper end, so it starts
    // at 10. Without shades it rests at the far end, 21 - 9 = 12. An area of 6 is too short, so it
    // ends at 5 and starts at -3.
    const struct {
        SearchDirection direction;
        int offset, length;
        std::vector<int> shades;
        int first;
    } cases[]{
        {SearchDirection::DOWN_TO_TOP, 2, 21, {5, 17}, 3},
        {SearchDirection::DOWN_TO_TOP, 2, 21, {1}, 0},
        {SearchDirection::DOWN_TO_TOP, 2, 21, {}, 12},
        {SearchDirection::DOWN_TO_TOP, 0, 6, {1}, -3},
        {SearchDirection::TOP_TO_DOWN, 0, 21, {3, 18}, 10},
        {SearchDirection::TOP_TO_DOWN, 0, 21, {}, 0},
        {SearchDirection::LEFT_TO_RIGHT, 1, 21, {5, 17}, 4},
        {SearchDirection::RIGHT_TO_LEFT, 1, 21, {5, 17}, 10},
    };
    for (const auto& [direction, offset, length, shades, first] : cases) {
        // Relies on the two vertical directions coming first in SearchDirection.
        const bool isTall = direction <= SearchDirection::TOP_TO_DOWN;
        const std::string row(static_cast<size_t>(isTall ? 1 : length), '0');
        FrameworkPlay play(std::vector<std::string_view>(static_cast<size_t>(isTall ? length : 1), row));
        CameraDetailParameter& area =
            AddCameraArea(play, {0, play.board->Width() - 1}, {0, play.board->Height() - 1});
        area.cameraType = CameraType::CHASE_MISSION;
        area.searchDirection = direction;
        area.offset = offset;
        for (const int place : shades)
            play.Put<NormalShade>(isTall ? 0 : place, isTall ? place : 0, 1);
        play.Start();
        const BoardArea expected =
            isTall ? BoardArea{0, 0, first, first + 8} : BoardArea{first, first + 8, 0, 0};
        EXPECT_EQ(play.board->CreateCurrentCameraBoardArea(), expected) << first;
    }
}

TEST(CameraTest, ChaseWindowOfACopyMovesAlone) {
    FrameworkPlay play({"001201201201201"});
    CameraDetailParameter& area = AddCameraArea(play, {0, 14}, {0, 0});
    area.cameraType = CameraType::CHASE_MISSION;
    area.searchDirection = SearchDirection::LEFT_TO_RIGHT;
    play.Put<NormalShade>(0, 0, 1);
    play.Put<NormalShade>(5, 0, 1);
    play.Start();
    const auto copy = play.board->Clone();
    // The tap clears the shade on 0 in the copy alone, so its window starts at the next shade, on
    // 5.
    ASSERT_TRUE(HeadlessPlay(*copy).Tap(*copy->GetTile(0, 0)));
    EXPECT_EQ(copy->PlayingTiles().front()->X(), 5);
    EXPECT_EQ(area.x.min, 0);
}

}  // namespace
}  // namespace board
