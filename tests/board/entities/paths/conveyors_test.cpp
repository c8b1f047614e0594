/*
 * Builds small boards, lays conveyors on them, passes a turn and compares the picture of the board
 * before and after. Pictures list the top row first, so y = 0 is the last string. Belts are joined
 * in two ways: by an equal target index on an end and a begin, or by turning two ends until they
 * face each other. The cases cover what moves, what stops a whole loop, and how conveyors are
 * edited and removed.
 */
#include "board/entities/paths/conveyors.h"

#include "board/entities/paths/conveyor_step.h"
#include "board/entities/paths/treasure.h"
#include "board/model/grid/tile_lock.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// An end passes its riders to the begin that carries the same index, so callers set links in
// pairs.
void LinkBelt(FrameworkPlay& play, int x, int y, int target) {
    play.At(x, y).Conveyor()->SetTargetIndex(*play.board, play.At(x, y), target);
}

// Two belts to the right, the end of each linked to the begin of the other.
void LayLinkedBelts(FrameworkPlay& play) {
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{0, 0}, {1, 0}});
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{2, 0}, {3, 0}, {4, 0}});
    // Index 1 joins the end at (1, 0) to the begin at (2, 0), and index 2 joins the end at (4, 0)
    // back to (0, 0).
    LinkBelt(play, 1, 0, 1);
    LinkBelt(play, 2, 0, 1);
    LinkBelt(play, 4, 0, 2);
    LinkBelt(play, 0, 0, 2);
}

TEST(ConveyorTest, BeltsAndSpinnersMoveTheirRidersOnAfterAMoveOnly) {
    FrameworkPlay play({"###1212", "0123403"});
    play.view.lag = 0.5;
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{0, 0}, {1, 0}, {2, 0}});
    play.Drag(EntityIndex::CLOCKWISE_CONVEYOR, {{3, 0}});
    play.Drag(EntityIndex::COUNTER_CLOCKWISE_CONVEYOR, {{5, 0}});
    play.Start();
    // Start alone must not move a rider; only the passed turn below does.
    EXPECT_THAT(play.Picture(), ElementsAre("###1212", "0123403"));
    play.PassTurn();
    // The unlinked belt wraps its last rider to its begin, 012 to 201. Each spinner turns the 2 x
    // 2 tiles whose lower left corner was dragged: clockwise, the 3 at (3, 0) goes up to (3, 1)
    // and the 4 takes its place.
    EXPECT_THAT(play.Picture(), ElementsAre("###3123", "2014210"));
}

TEST(ConveyorTest, LinkedBeltsMoveAsOneLoop) {
    FrameworkPlay play({"01234"});
    LayLinkedBelts(play);
    const auto& treasure = play.Put<TreasurePiece>(1, 0);
    play.Start();
    play.PassTurn();
    // The treasure replaced the 1. It crosses the link from (1, 0) to (2, 0), while the 4 goes
    // from the end of the second belt to (0, 0).
    EXPECT_THAT(play.Picture(), ElementsAre("40X23"));
    EXPECT_EQ(treasure.X(), 2);
}

TEST(ConveyorTest, OneTileThatCannotTakePartStopsTheLoop) {
    const struct {
        const char* name;
        void (*spoil)(FrameworkPlay&);
    } cases[]{
        {"a piece that stays", [](FrameworkPlay& play) { play.Put<TreasurePiece>(3, 0, 2, 1); }},
        {"a link to nowhere", [](FrameworkPlay& play) { LinkBelt(play, 0, 0, 5); }},
        {"a gap", [](FrameworkPlay& play) { play.At(3, 0).RemoveEntity(Layer::CONVEYOR); }},
        {"a ring without a begin",
         [](FrameworkPlay& play) {
             // With input and output both to the right, (2, 0) and (3, 0) lead back to each other,
             // so a search for the begin must notice the ring.
             play.At(2, 0).Conveyor()->SetType(PathType::MIDDLE);
             play.At(2, 0).Conveyor()->SetInput(Direction::RIGHT);
         }},
    };
    for (const auto& [name, spoil] : cases) {
        FrameworkPlay play({"01234"});
        LayLinkedBelts(play);
        spoil(play);
        play.Start();
        const std::vector<std::string> before = play.Picture();
        play.PassTurn();
        EXPECT_EQ(play.Picture(), before) << name;
    }

    FrameworkPlay play({"01234"});
    LayLinkedBelts(play);
    play.Start();
    // A locked tile is only a reason to wait: the step reports WAIT_UPDATE and leaves every rider
    // in place.
    TileLock lock(play.At(3, 0));
    EXPECT_EQ(ConveyorStep().Activate(*play.board, false).Result(), StepResult::WAIT_UPDATE);
    EXPECT_THAT(play.Picture(), ElementsAre("01234"));
}

TEST(ConveyorTest, TurningAnEndSkipsItsOwnBeltAndJoinsAnotherThatItFaces) {
    FrameworkPlay play({"000", "000"});
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{0, 0}, {1, 0}});
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{1, 1}, {2, 1}});
    play.Start();
    const auto turn = [&](int x, int y, int notches) {
        Entity& conveyor = *play.At(x, y).GetEntity(Layer::CONVEYOR);
        EXPECT_TRUE(conveyor.OnWheelScrollCombination(*play.board, play.At(x, y), notches, 'c'));
        return conveyor.ToString();
    };
    EXPECT_EQ(turn(1, 1, 1), "(Conveyor: BEGIN, in:UP, out:RIGHT)");
    // The second notch passes over RIGHT, which is the output of this belt, and goes from UP
    // straight to DOWN.
    EXPECT_EQ(turn(1, 1, 1), "(Conveyor: BEGIN, in:DOWN, out:RIGHT)");
    // The output now points up at (1, 1), whose input points down, so the two belts join and this
    // end becomes a MIDDLE.
    EXPECT_EQ(turn(1, 0, -1), "(Conveyor: MIDDLE, in:LEFT, out:UP)");
    // A joined tile keeps its directions when it is turned again, although the call still returns
    // true.
    EXPECT_EQ(turn(1, 1, 1), "(Conveyor: MIDDLE, in:DOWN, out:RIGHT)");
    // A negative index is raised to 0.
    LinkBelt(play, 0, 0, -3);
    EXPECT_EQ(play.At(0, 0).Conveyor()->TargetIndex(), 0);
}

TEST(ConveyorTest, BeltThatIsClosedOnItselfKeepsMoving) {
    FrameworkPlay play({"32", "01"});
    play.Drag(EntityIndex::NORMAL_CONVEYOR, {{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    play.Start();
    // The begin turns its input from LEFT to UP and the end at (0, 1) its output from LEFT to
    // DOWN, which closes the square without any target index.
    play.At(0, 0).Conveyor()->RotateConveyorDirection(*play.board, play.At(0, 0), 1);
    play.At(0, 1).Conveyor()->RotateConveyorDirection(*play.board, play.At(0, 1), -1);
    play.PassTurn();
    EXPECT_THAT(play.Picture(), ElementsAre("21", "30"));
}

TEST(ConveyorTest, SpinnerNeedsRoomAndIsUndoneAsAWhole) {
    FrameworkPlay play({"00", "00"});
    play.Start();
    // Neither corner leaves room for 2 x 2 tiles on this board, so nothing may be placed, not even
    // a part.
    play.Drag(EntityIndex::CLOCKWISE_CONVEYOR, {{1, 0}, {0, 1}});
    EXPECT_EQ(play.Count(EntityIndex::CLOCKWISE_CONVEYOR), 0);
    play.Drag(EntityIndex::CLOCKWISE_CONVEYOR, {{0, 0}});
    EXPECT_EQ(play.Count(EntityIndex::CLOCKWISE_CONVEYOR), 4);
    // Undo is called on a fresh entity and given one of the four tiles; it has to find and remove
    // the other three itself.
    play.board->CreateEntity(EntityIndex::CLOCKWISE_CONVEYOR)->UndoApply(*play.board, &play.At(1, 0));
    EXPECT_EQ(play.Count(EntityIndex::CLOCKWISE_CONVEYOR), 0);
}

}  // namespace
}  // namespace board
