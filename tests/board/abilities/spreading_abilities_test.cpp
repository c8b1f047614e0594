/*
 * Runs abilities straight on small boards and compares what is left with an expected picture or
 * durability. Spread is laid on one tile before a blast from the middle of the board, so the
 * picture afterwards shows how it was carried. The later tests fire at a row that holds a blocker
 * with several points, because the points it loses tell how often it was hit. Some use a clone
 * beside the original to show what the two share and what they don't.
 */
#include "board/abilities/add_move_ability.h"
#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/direction_clear_ability.h"
#include "board/abilities/multi_ability.h"
#include "board/abilities/spreading_explosion_abilities.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/locks/locks.h"
#include "board/entities/special_pieces.h"
#include "board/model/rules/merge_condition.h"
#include "support/framework_play.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

// Fires from the middle of 5 x 5 cubes with spread on one tile, and shows where spread lies then.
std::vector<std::string> SpreadAfter(Ability& ability, int spreadX, int spreadY) {
    const auto game = std::make_shared<PlainGame>();
    game->AddTemplate<Thing>(EntityIndex::SPREAD, Layer::SPREAD);
    const auto board = LoadBoard(game, std::vector<std::string_view>(5, "01010"));
    // Spread lies on this tile alone before the blast, and the board is new in each call, so every
    // other 's' in the picture comes from the ability.
    board->GetTile(spreadX, spreadY)->AddOrUpdateEntity(*board->CreateEntity(EntityIndex::SPREAD));
    EXPECT_TRUE(ability.Run(*board, board->GetTile(2, 2)->AsSpan()).IsDone());
    std::vector<std::string> picture(5);
    // Row 4 goes into the first string, so the top row is printed first. Appending works because
    // the tiles of a row come in rising x.
    for (const Tile* tile : board->Tiles())
        picture[static_cast<size_t>(4 - tile->Y())] += tile->HasSpread() ? 's' : '.';
    return picture;
}

TEST(SpreadingExplosionTest, CarriesSpreadOutwardFromWhereItLies) {
    using testing::ElementsAre;
    RemoveSquareWithSpreadAbility square(2);
    // Spread starts one step right of the centre. It reaches the two columns on that side over the
    // full height, and the centre column stays without it.
    EXPECT_THAT(SpreadAfter(square, 3, 2), ElementsAre("...ss", "...ss", "...ss", "...ss", "...ss"));
    RemoveSquareAbility fromSpread;
    EXPECT_THAT(SpreadAfter(fromSpread, 2, 2), ElementsAre(".....", ".sss.", ".sss.", ".sss.", "....."));
    RemoveRhombusBombWithSpreadAbility diamond(ColorIndex(0), 2, true, true);
    EXPECT_THAT(SpreadAfter(diamond, 1, 2), ElementsAre(".....", ".....", "ss...", ".....", "....."));
    // Without a centre the body belongs to the line to the left.
    RemoveRhombusBombWithSpreadAbility hollow(ColorIndex(0), 2, true, false);
    EXPECT_THAT(SpreadAfter(hollow, 1, 2), ElementsAre(".....", ".s.s.", "ss...", ".s.s.", "....."));
}

// The first pair of tiles is empty and gives no colour. In the second pair the empty tile comes
// first, so the colour 3 has to be found past it.
TEST(SpreadingExplosionTest, TakesTheColourOfAMergedPieceWhenThereIsOne) {
    FrameworkPlay play({"3.."});
    MergeCondition merge({});
    RemoveSquareAbility square;
    merge.SetMergeTiles({&play.At(1, 0), &play.At(2, 0)});
    square.OnMerge(*play.board, merge);
    EXPECT_EQ(square.Color(), ColorIndex::NO_COLOR);
    merge.SetMergeTiles({&play.At(1, 0), &play.At(0, 0)});
    square.OnMerge(*play.board, merge);
    EXPECT_EQ(square.Color(), ColorIndex(3));
}

// The blocker lies within reach of both bombs. Two separate blasts would take it from 3 to 1, but
// the clone belongs to the same conversion, so it ends at 2.
TEST(SpreadingExplosionTest, BombsOfOneConversionTakeOnePointTogether) {
    FrameworkPlay play({"0.1"});
    auto& blocker = play.Put<FixedSpecialBlockerPiece>(1, 0, 3);
    play.Start();
    AddMoveAbility maker(0);
    Arena& arena = play.board->Arena();
    ConvertedBombAbility left(maker, ColorIndex(0), 1, true, false, arena);
    EXPECT_TRUE(left.Run(*play.board, play.At(0, 0).AsSpan()).IsDone());
    EXPECT_TRUE(left.Clone(arena)->Run(*play.board, play.At(2, 0).AsSpan()).IsDone());
    EXPECT_EQ(blocker.Durability(), 2);
}

TEST(MultiAbilityTest, FiresAllItsMembersAndItsCopyHasMembersOfItsOwn) {
    FrameworkPlay play({"01010"}, {.moves = 10});
    auto& blocker = play.Put<FixedSpecialBlockerPiece>(1, 0, 3);
    play.Start();
    Arena& arena = play.board->Arena();
    MultiAbility both({arena.Make<AddMoveAbility>(5), arena.Make<RemoveAroundAbility>(1)});
    // The copy is made before either has run. Moves go 10 + 5 + 5 = 20 and the blocker 3 - 1 - 1 =
    // 1, so a hit by the original doesn't use up that of the copy.
    Ability& copy = *both.Clone(arena);
    EXPECT_FALSE(both.CanUseAbility(*play.board, {}));
    for (Ability* ability : {static_cast<Ability*>(&both), &copy})
        EXPECT_TRUE(ability->Run(*play.board, play.At(0, 0).AsSpan()).IsDone());
    EXPECT_EQ(play.board->AllowedMove(), 20);
    EXPECT_EQ(blocker.Durability(), 1);
}

// Cubes of colour 0 lie at 0, 2 and 4. The outer two go, while the locked one in the middle keeps
// both its cube and its lock.
TEST(HitSameColorAbilityTest, SparesWhatIsHeldInPlace) {
    FrameworkPlay play({"01010"});
    play.Put<BlockerLock>(2, 0, 1);
    play.Start();
    play.Fire<HitSameColorAbility>(1, 0, ColorIndex(0));
    EXPECT_THAT(play.Picture(), testing::ElementsAre(".101."));
    EXPECT_TRUE(play.Has(2, 0, EntityIndex::BLOCKER_LOCK));
    EXPECT_FALSE(HitSameColorAbility(ColorIndex(1)).CanUseAbility(*play.board, play.At(0, 0).AsSpan()));
}

// The first shot finds no arrow on its tile and changes nothing. With one there, the same shot
// breaks a blocker of 5 points at once, leaves the permanent one and still clears the cube behind
// it. The cube at 0 lies against the direction and stays.
TEST(DirectionClearAbilityTest, BreaksWhatCanBreakAsLongAsItsBlockerStands) {
    struct Arrow final : EntityKind<Arrow, Piece<DirectionClearParameter>> {
        Arrow() : EntityKind(EntityIndex::DIRECTION_CLEAR_BLOCKER_PIECE) {}
    };
    FrameworkPlay play({"01.000"});
    auto& blocker = play.Put<FixedBlockerPiece>(3, 0, 5);
    play.Put<PermanentBlockerPiece>(4, 0);
    play.Start();
    play.Fire<DirectionClearAbility>(1, 0, Direction::RIGHT);
    EXPECT_EQ(blocker.Durability(), 5);

    play.Put<Arrow>(1, 0);
    play.Fire<DirectionClearAbility>(1, 0, Direction::RIGHT);
    EXPECT_TRUE(play.At(0, 0).Piece() && play.Has(4, 0, EntityIndex::PERMANENT_BLOCKER_PIECE));
    EXPECT_FALSE(play.At(3, 0).Piece() || play.At(5, 0).Piece());
}

}  // namespace
}  // namespace board
