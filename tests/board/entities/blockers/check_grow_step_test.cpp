/*
 * Follows grow pieces over several turns as they take neighbouring tiles. A turn without damage
 * lets them spread by one tile, and a hit or being new holds them back. Walls keep the matches
 * away from them, so a splash can't disturb the count.
 */
#include "board/entities/blockers/check_grow_step.h"

#include "board/entities/blockers/grow_pieces.h"
#include "board/entities/locks/locks.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(GrowStep, GrowsOnePieceATurnAndANewOneSitsOutATurn) {
    FrameworkPlay play({".123"});
    const auto& first = play.Put<GrowPiece>(0, 0, 1, 2);
    play.Start();
    EXPECT_THAT(play.Picture(), ElementsAre("X123"));
    // In the second turn the only piece with a cube beside it is the new one, which still waits.
    // It takes the 2 in the third.
    for (const char* const row : {"XX23", "XX23", "XXX3"}) {
        play.PassTurn();
        EXPECT_THAT(play.Picture(), ElementsAre(row));
        EXPECT_EQ(first.Durability(), 2);
    }
    EXPECT_EQ(play.board->Score(), 0);
}

TEST(GrowStep, DamageStopsItForOneMoveAlsoOnACopy) {
    FrameworkPlay play({"1.#00#22"});
    play.Put<GrowPiece>(1, 0, 2, 2);
    play.Start();
    play.Hit(1, 0);
    // The copy is made between the hit and the next move, so it must carry the pause along: its
    // first match brings no growth, its second does.
    const std::unique_ptr<PlayGameController> copy = play.board->Clone();
    HeadlessPlay headless(*copy);
    headless.Tap(*copy->GetTile(3));
    EXPECT_THAT(Picture(*copy), ElementsAre("1X#..#22"));
    headless.Tap(*copy->GetTile(6));
    EXPECT_THAT(Picture(*copy), ElementsAre("XX#..#.."));
}

TEST(GrowStep, TakesCubesFirstAndNeitherLockedNorEmptyTiles) {
    // Several seeds show that the order, cube before bomb, is a rule and not a lucky draw.
    for (int seed = 1; seed <= 4; ++seed) {
        FrameworkPlay play({"#2#", "B.1", "#.#"}, {.seed = seed});
        play.Put<GenerateGrowPiece>(1, 1);
        play.Put<BlockerLock>(1, 2, 1);
        play.Start();
        play.PassTurn();
        EXPECT_THAT(play.Picture(), ElementsAre("#2#", "BXX", "#.#"));
        play.PassTurn();
        play.PassTurn();
        EXPECT_THAT(play.Picture(), ElementsAre("#2#", "XXX", "#.#"));
    }
}

TEST(GrowStep, ABrokenSeedLeavesAGrowPieceIfTheGameHasAny) {
    FrameworkPlay play({"00.#."});
    play.Put<MakeGrowPiece>(2, 0, 1);
    play.Put<MakeGrowPiece>(4, 0, 1);
    play.Start();
    play.Tap(0, 0);
    EXPECT_TRUE(play.Has(2, 0, EntityIndex::GROW_PIECE));
    // Without a template for the grow piece, the second seed breaks and leaves its tile empty.
    play.game->templates.erase(EntityIndex::GROW_PIECE);
    play.Hit(4, 0);
    EXPECT_THAT(play.Picture(), ElementsAre("..X#."));
}

}  // namespace
}  // namespace board
