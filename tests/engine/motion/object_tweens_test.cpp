/*
 * Starts tweens on scene objects and checks where they are after frames of 0.1 seconds on a
 * virtual clock. Linear ease makes the values in between easy to work out, such as half the way
 * after one frame of a 0.2 second tween. Beyond single moves, the tests cover tweens that share an
 * object, sequences whose object disappears, and stopping whatever acts on one object.
 */
#include "engine/motion/object_tweens.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

MATCHER_P(IsNear, expected, "") {
    // Compares by distance, so it fits any vector type that has subtraction and Length.
    return (arg - expected).Length() < 1e-2f;
}

class ObjectTweensTest : public testing::Test {
protected:
    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    Scene scene{assets};
    Tweens tweens;
    SceneObject& piece = scene.Root().AddChild("Piece");
};

TEST_F(ObjectTweensTest, ChangesWhatItsNameSays) {
    piece.SetLocalAngle(350);
    MoveLocal(piece, {10, 20, -5}, 0.2).SetEase(Ease::Linear);
    ScaleTo(piece, 3, 0.2).SetEase(Ease::Linear);
    RotateTo(piece, 10, 0.2).SetEase(Ease::Linear);
    SpriteDrawer& sprite = piece.Add<SpriteDrawer>();
    FadeTo(sprite, 0, 0.2).SetEase(Ease::Linear);
    loop.RunFrame();
    EXPECT_THAT(piece.LocalPosition(), IsNear(Vec3(5, 10, -2.5f)));
    EXPECT_THAT(piece.LocalScale(), IsNear(Vec3(2, 2, 2)));
    // From 350 to 10 the short way leads up through 360 to 370, so halfway is 360 and not 180.
    EXPECT_NEAR(piece.LocalAngles().z, 360, 1e-3);
    EXPECT_NEAR(sprite.Opacity(), 0.5, 1e-3);

    RotateBy(piece, 720, 0.1);
    loop.RunFrame();
    // RotateTo still has its last 10 degrees to go while RotateBy adds two full turns; both
    // changes count.
    EXPECT_NEAR(piece.LocalAngles().z, 370 + 720, 1e-3);
}

TEST_F(ObjectTweensTest, OneAxisLeavesTheOthersToOtherTweens) {
    LayoutRect& rect = piece.Add<LayoutRect>();
    MoveAnchored(rect, Axis::X, 10, 0.2).SetEase(Ease::Linear);
    MoveAnchored(rect, Axis::Y, 20, 0.1);
    loop.RunFrame();
    // Two tweens act on one position; neither may write back an old value for the other's axis.
    EXPECT_EQ(rect.AnchoredPosition(), (Vec2{5, 20}));
}

TEST_F(ObjectTweensTest, FollowsACurveAtEvenSpeedAndJumps) {
    // Bent so that the parameter and the length run apart.
    CurveLocal(piece, {0, 0}, {0, 0}, {100, 0}, 1).SetEase(Ease::Linear);
    float previous = 0;
    for (int i = 0; i < 10; ++i) {
        loop.RunFrame();
        // A tenth of the time has to cover about a tenth of the 100 units, though coinciding
        // points bunch the curve's parameter near the start.
        EXPECT_NEAR(piece.LocalPosition().x - previous, 10, 0.7);
        previous = piece.LocalPosition().x;
    }
    JumpLocal(piece, {200, 0}, 50, 2, 0.4).SetEase(Ease::Linear);
    // Two jumps in 0.4 seconds take 0.2 each, so the frames fall by turns on a peak and on the
    // ground.
    const float heights[] = {50, 0, 50, 0};
    for (const float height : heights) {
        loop.RunFrame();
        EXPECT_NEAR(piece.LocalPosition().y, height, 1e-3);
    }
    EXPECT_THAT(piece.LocalPosition(), IsNear(Vec3(200, 0)));
}

TEST_F(ObjectTweensTest, ShakesAndPunchesEndWhereTheyBegan) {
    piece.SetLocalPosition({7, 8});
    ShakePosition(piece, 30, 0.4, 25);
    PunchScale(piece, {0.5f, 0.5f}, 0.4);
    float farthest = 0, largest = 0;
    // Four frames are the full 0.4 seconds, so both effects are over after the loop.
    for (int i = 0; i < 4; ++i) {
        loop.RunFrame();
        farthest = std::max(farthest, (piece.LocalPosition() - Vec3(7, 8)).Length());
        largest = std::max(largest, piece.LocalScale().x);
    }
    EXPECT_GT(farthest, 5);
    EXPECT_LE(farthest, 30);
    EXPECT_GT(largest, 1.1f);
    EXPECT_THAT(piece.LocalPosition(), IsNear(Vec3(7, 8)));
    EXPECT_THAT(piece.LocalScale(), IsNear(Vec3(1, 1, 1)));
}

// What a flying piece holds back must be released even when its picture is gone.
TEST_F(ObjectTweensTest, EndsSilentlyWhenItsObjectIsGoneAndTheSequenceGoesOn) {
    std::vector<std::string> log;
    Sequence sequence;
    // The callback must not run for a destroyed object, so "arrived" is missing from the log
    // below.
    sequence.Append(MoveLocal(piece, {10, 0}, 0.2).OnComplete([&] { log.push_back("arrived"); }));
    sequence.AppendCallback([&] { log.push_back("tile free again"); });
    loop.RunFrame();
    piece.Destroy();
    loop.RunFrame();
    // The second frame takes the sequence safely past 0.2 seconds, where its own callback is due
    // despite the lost move.
    loop.RunFrame();
    EXPECT_THAT(log, testing::ElementsAre("tile free again"));
}

TEST_F(ObjectTweensTest, StopsEverythingThatMovesAnObject) {
    SceneObject& other = scene.Root().AddChild("Other");
    Sequence sequence;
    sequence.Insert(0, MoveLocal(piece, {10, 0}, 0.1)).Insert(0, MoveLocal(other, {10, 0}, 0.1));
    // Takes the piece's move out of the shared sequence; the other object's move still runs to its
    // end.
    Tweens::KillTarget(piece);
    loop.RunFrame();
    EXPECT_EQ(piece.LocalPosition(), Vec3());
    EXPECT_EQ(other.LocalPosition(), Vec3(10, 0));
}

}  // namespace
}  // namespace engine
