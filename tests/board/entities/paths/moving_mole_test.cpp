/*
 * Puts moles beside a group of cubes and follows them into shaded tiles when the group is matched.
 * A match makes a mole hide and come up again on a free shade; a direct hit, or a lack of free
 * shades, catches it.
 */
#include "board/entities/paths/moving_mole.h"

#include "board/entities/locks/covers.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(MovingMoleTest, HidesFromAMatchAndIsCaughtByAHitOrForLackOfRoom) {
    FrameworkPlay play({".00.123"});
    play.view.lag = 0.5;
    play.Put<MovingMolePiece>(0, 0);
    play.Put<MovingMolePiece>(3, 0);
    play.Put<NormalShade>(5, 0, 1);
    play.Put<NormalShade>(6, 0, 1);
    // The cover rules out the shade at (6, 0), so two moles compete for (5, 0) alone.
    play.Put<DurableCover>(6, 0, 1);
    const Mission& moles = play.Goal(MissionIndex::DESTROY_ENTITY, EntityIndex::MOVING_MOLE_PIECE);
    play.Start();
    ASSERT_EQ(moles.GetRemainCount(*play.board), 2);

    play.Tap(1, 0);
    // One mole takes the place of the 2, and the other counts as caught.
    EXPECT_THAT(play.Picture(), ElementsAre("....1X3"));
    EXPECT_EQ(moles.GetRemainCount(*play.board), 1);
    play.Hit(5, 0);
    EXPECT_TRUE(play.play.HasWon());
}

TEST(MovingMoleTest, StaysHiddenUntilAMoveAndComesBackOnACopyToo) {
    FrameworkPlay play({".012"});
    play.Put<MovingMolePiece>(0, 0);
    play.Put<NormalShade>(3, 0, 1);
    play.Start();
    play.Hit(1, 0, HitType::MATCH);
    EXPECT_THAT(play.Picture(), ElementsAre("..12"));

    const auto copy = play.board->Clone();
    // The hit was no move, so the mole is still hidden. Running the step after a move on the clone
    // shows that the hidden mole was copied with the board, and the original stays as it was.
    copy->PushState(GameStateIndex::AFTER_PLAY);
    ASSERT_TRUE(HeadlessPlay(*copy).Settle());
    EXPECT_THAT(Picture(*copy), ElementsAre("..1X"));
    EXPECT_THAT(play.Picture(), ElementsAre("..12"));
}

}  // namespace
}  // namespace board
