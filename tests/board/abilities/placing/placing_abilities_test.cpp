/*
 * Checks abilities that put something onto tiles: layers such as shades, covers and locks,
 * resistance against a line, and new pieces. The layer tests run an ability over a row and read
 * the durabilities back as a string, which shows limits and refused tiles at one glance. The
 * resistance tests ask the tiles afterwards whether a given line could still hit them.
 */
#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/placing/add_layer_abilities.h"
#include "board/abilities/placing/add_resistance_abilities.h"
#include "board/abilities/placing/create_entity_abilities.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/locks/covers.h"
#include "board/entities/locks/locks.h"
#include "board/entities/special_pieces.h"
#include "support/framework_play.h"
#include "support/logged_errors.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

// The durability of that kind on each tile of a board of one row.
std::string Layers(const PlayGameController& board, EntityIndex kind) {
    std::string row;
    for (const Tile* tile : board.Tiles()) {
        const Entity* const layer = tile->GetEntity(kind);
        // One character per tile allows durabilities from 0 to 9 only, and the kind asked for must
        // have a durability.
        row += layer ? static_cast<char>('0' + layer->As<IDurability>()->Durability()) : '.';
    }
    return row;
}

// The road on x 4, the permanent blocker on x 5 and the wall on x 7 get no shade, whereas the
// empty tile and the locked cube do. The plain shade on x 2 goes from 1 to 2, but the one with
// display type 1 goes to 3.
TEST(AddLayerAbilityTest, ShadeThickensUpToItsLimitAndKeepsOffWhatItWouldHide) {
    FrameworkPlay play({"0.01010#"});
    play.Put<NormalShade>(2, 0, 1);
    play.Put<NormalShade>(3, 0, 1).SetDisplayType(1);
    play.Put<Thing>(4, 0, EntityIndex::PERMANENT_ROAD, Layer::ROAD);
    play.Put<PermanentBlockerPiece>(5, 0);
    play.Put<BlockerLock>(6, 0, 1);
    play.Start();
    AddShadeAbility shade(2, 3, play.board->Tiles());

    const auto copy = play.board->Clone();
    // The ability was made with tiles of the first board. Its clone has to work on the matching
    // tiles of the copy, so the original must keep its two shades of 1.
    EXPECT_TRUE(shade.Clone(copy->Arena())->Run(*copy, {}).IsDone());

    EXPECT_EQ(Layers(*copy, EntityIndex::NORMAL_SHADE), "3323..3.");
    EXPECT_EQ(Layers(*play.board, EntityIndex::NORMAL_SHADE), "..11....");
    EXPECT_THROW(AddShadeAbility(0, 1, {}), std::invalid_argument);
}

TEST(AddLayerAbilityTest, CoversAndLocksGoOnCubesOnly) {
    FrameworkPlay play({"01B."});
    play.Start();
    const std::span<Tile* const> tiles = play.board->Tiles();
    // Each run adds one layer, and the argument is the limit. The first cube is run over three
    // times and ends with cover 2 and lock 3; the second is run over once and has 1 of both.
    for (const size_t count : {4, 1, 1}) {
        EXPECT_TRUE(AddCoverAbility(2).Run(*play.board, tiles.first(count)).IsDone());
        EXPECT_TRUE(AddMovableLockAbility(3).Run(*play.board, tiles.first(count)).IsDone());
    }
    EXPECT_EQ(Layers(*play.board, EntityIndex::DURABLE_COVER), "21..");
    EXPECT_EQ(Layers(*play.board, EntityIndex::MOVABLE_MATCH_LOCK), "31..");
}

// The missing kind is logged by name and not thrown, and the task still completes.
TEST(AddLayerAbilityTest, ReportsAGameThatLacksTheKind) {
    const LoggedErrors errors;
    const auto board = LoadBoard(std::make_shared<PlainGame>(), {"0"});
    EXPECT_TRUE(AddCoverAbility(2).Run(*board, board->Tiles()).IsDone());
    EXPECT_THAT(errors.Text(), testing::HasSubstr("DURABLE_COVER"));
}

// What resists a line that started at (0, 2) of 5 x 5 tiles after it broke a blocker on that tile.
template <typename Resistance>
std::vector<std::string> ShieldedBehind(int x, int y) {
    const auto board = LoadBoard(std::make_shared<PlainGame>(), std::vector<std::string_view>(5, "....."));
    RemoveLineAbility line(LineDirection::HORIZONTAL, false);
    // The line has to run first, because the shielded side is judged from where it started.
    EXPECT_TRUE(line.Run(*board, board->GetTile(0, 2)->AsSpan()).IsDone());
    EXPECT_TRUE(Resistance(&line, *board->GetTile(x, y)).Run(*board, {}).IsDone());
    std::vector<std::string> picture(5);
    // Row 0 of the picture is the top one, hence 4 - y.
    for (const Tile* tile : board->Tiles())
        picture[static_cast<size_t>(4 - tile->Y())] += tile->CanHit(&line, HitType::LINE) ? '.' : 'r';
    return picture;
}

// The blocker's own tile is not shielded. Behind (2, 2) the narrow kind covers just the rest of
// the row, while the wide kind fans out to 3 tiles on x 3 and 5 on x 4. A blocker off the row
// turns the shadow: (0, 3) lies above the start, so the shadow falls upwards.
TEST(AddResistanceAbilityTest, ShieldsWhatLiesBehindTheBlocker) {
    using Narrow = AddResistanceOnTileAbility;
    using Wide = AddWideResistanceOnTileAbility;
    EXPECT_THAT(ShieldedBehind<Narrow>(2, 2), ElementsAre(".....", ".....", "...rr", ".....", "....."));
    EXPECT_THAT(ShieldedBehind<Narrow>(1, 3), ElementsAre(".rr..", "..rrr", ".....", ".....", "....."));
    EXPECT_THAT(ShieldedBehind<Wide>(2, 2), ElementsAre("....r", "...rr", "...rr", "...rr", "....r"));
    EXPECT_THAT(ShieldedBehind<Wide>(0, 3), ElementsAre("rr...", ".....", ".....", ".....", "....."));
    EXPECT_THAT(ShieldedBehind<Wide>(2, 1), ElementsAre(".....", ".....", ".....", "...r.", "..rrr"));
}

TEST(CreateEntityAbilityTest, PutsACopyOnItsTileAndHoldsThatWhileItAppears) {
    FrameworkPlay play({"01"});
    play.Start();
    play.view.lag = 1;
    const BombPiece bomb(ColorIndex(2));
    CreateEntityAbilityWithDelay ability(bomb);
    // The board takes the task and drives it while the appearance lasts. The ability and its model
    // piece are locals that outlive it.
    play.board->Start(ability.Run(*play.board, play.At(0, 0).AsSpan()));
    EXPECT_THAT(play.Picture(), ElementsAre("B1"));
    // The model itself never enters the board, so it can be used again.
    EXPECT_NE(play.At(0, 0).Piece(), &bomb);
    EXPECT_TRUE(play.At(0, 0).IsLocked());
    play.Settle();
    EXPECT_FALSE(play.At(0, 0).IsLocked());
}

}  // namespace
}  // namespace board
