/*
 * Checks how a grid tile keeps its entities, one to a layer, and how they decide what the tile
 * allows. Every test gets a new board of three by three tiles. The strings given to LoadBoard run
 * from the top row down while y counts upwards, so At(2, 1) is the empty '.' and At(1, 0) is the
 * '#'. At fetches a tile, Put makes an entity in the board's arena and sets it there, and the
 * tests then read the tile's answers after each change.
 */
#include "board/model/grid/tile.h"

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/tile_lock.h"
#include "support/plain_game.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

class TileTest : public testing::Test {
protected:
    Tile& At(int x, int y) { return *board->GetTile(x, y); }
    // The arena owns the entity, so the reference stays usable after the entity has been replaced
    // or destroyed on its tile; some tests read it then.
    template <typename T, typename... Arguments>
    T& Put(Tile& tile, Arguments&&... arguments) {
        T* const entity = board->Arena().Make<T>(std::forward<Arguments>(arguments)...);
        tile.SetEntity(*entity);
        return *entity;
    }

    std::unique_ptr<PlayGameController> board =
        LoadBoard(std::make_shared<PlainGame>(), {"012", "01.", "0#2"});
};

TEST_F(TileTest, KnowsItsNeighbours) {
    // ElementsAre also fixes the order: up, down, left, right, with tiles beyond the edge left
    // out. Diagonals come bottom row first.
    EXPECT_THAT(At(0, 0).AdjacentTiles(), ElementsAre(&At(0, 1), &At(1, 0)));
    EXPECT_THAT(At(1, 1).AdjacentTiles(), ElementsAre(&At(1, 2), &At(1, 0), &At(0, 1), &At(2, 1)));
    EXPECT_THAT(At(1, 1).DiagonalAdjacentTiles(), ElementsAre(&At(0, 0), &At(2, 0), &At(0, 2), &At(2, 2)));
    // A direction needs a shared row or column but not contact: (0, 2) is two tiles above and
    // still gives UP.
    EXPECT_EQ(At(0, 0).GetDirection(At(0, 2)), Direction::UP);
    EXPECT_EQ(At(0, 0).GetDirection(At(1, 1)), Direction::NONE);
    EXPECT_EQ(At(0, 0).GetDirection(At(0, 0)), Direction::NONE);
}

TEST_F(TileTest, ANewEntityDestroysWhatStoodOnItsLayer) {
    Tile& tile = At(0, 0);
    Entity& before = *tile.Piece();
    // Cleared first, so that the flag found set below can only come from placing the new piece.
    tile.SetChecked(false);
    Entity& after = Put<NormalPiece>(tile, ColorIndex(3));
    EXPECT_EQ(tile.Piece(), &after);
    EXPECT_EQ(before.MatchState(), MatchState::DESTROYED);
    EXPECT_TRUE(tile.Checked());
    // The old piece is no longer on the tile, so removing or destroying it reports false and
    // leaves its successor alone.
    EXPECT_FALSE(tile.RemoveEntity(&before));
    EXPECT_FALSE(tile.DestroyEntity(&before));
    EXPECT_TRUE(tile.DestroyEntityForce(Layer::PIECE));
    EXPECT_FALSE(tile.DestroyEntityForce(Layer::PIECE));
}

TEST_F(TileTest, EntitiesThatMayNotBeDestroyedGoOnlyByForce) {
    // This one goes by an ordinary DestroyEntity below; the refusal comes from the road entity,
    // which answers CanDestroy with false.
    Thing& eternal = Put<Thing>(At(0, 0), EntityIndex::PUZZLE, Layer::PUZZLE);
    struct Eternal : EntityKind<Eternal, EntityWithParameter<ZeroParameter>> {
        Eternal() : EntityKind(EntityIndex::PERMANENT_ROAD, board::Layer::ROAD) {
            Answer(Rule::CanDestroy, false);
        }
    };
    Put<Eternal>(At(0, 0));
    EXPECT_FALSE(At(0, 0).DestroyEntity(Layer::ROAD));
    EXPECT_TRUE(At(0, 0).HasLayer(Layer::ROAD));
    EXPECT_TRUE(At(0, 0).DestroyEntity(&eternal));
    At(0, 0).DestroyAllEntitiesForce();
    EXPECT_TRUE(At(0, 0).Entities().empty());
}

TEST_F(TileTest, OrdersEntitiesByLayerAndHoldsOneOnEach) {
    Tile& tile = At(0, 0);
    Entity& piece = *tile.Piece();
    Entity& cover = Put<Cover>(tile);
    Entity& shade = Put<Thing>(tile, EntityIndex::NORMAL_SHADE, Layer::SHADE);
    // Plain iteration keeps the order of placing, while Sorted goes by layer: the cover comes
    // first although it was added after the piece.
    EXPECT_THAT(tile.Entities(), ElementsAre(&piece, &cover, &shade));
    EXPECT_THAT(tile.Entities().Sorted(), ElementsAre(&cover, &piece, &shade));
    EntityListWithCache list;
    list.Add(&piece);
    EXPECT_THROW(list.Add(&piece), std::logic_error);
}

TEST_F(TileTest, CombinesTheAnswersOfItsEntities) {
    Tile& tile = At(0, 0);
    EXPECT_TRUE(tile.CanMove());
    EXPECT_TRUE(tile.CanMatch());
    EXPECT_TRUE(tile.CanShuffle());
    EXPECT_FALSE(tile.CanPlacePiece());
    EXPECT_EQ(tile.GetSwapState(), Tile::SwapState::Possible);

    Cover& cover = Put<Cover>(tile, 2);
    EXPECT_FALSE(tile.CanMatch());
    EXPECT_FALSE(tile.CanMove());
    EXPECT_EQ(tile.GetSwapState(), Tile::SwapState::Impossible);
    // An answer that follows the entity's state is asked anew each time.
    cover.Hit(*board, tile, HitType::ABILITY, nullptr);
    // One hit changes the cover's answer about moving, so a tile that kept the earlier answer
    // would fail here.
    EXPECT_TRUE(tile.CanMove());
    tile.RemoveEntity(&cover);
    EXPECT_TRUE(tile.CanMatch());

    Tile& empty = At(2, 1);
    EXPECT_TRUE(empty.CanPlacePiece());
    EXPECT_FALSE(empty.CanMove());
    EXPECT_TRUE(empty.PreventMove());
    EXPECT_FALSE(empty.CanMatch());
    // An empty tile is told apart from one that refuses: '.' gives Empty, '#' gives Impossible,
    // though neither holds a piece to move.
    EXPECT_EQ(empty.GetSwapState(), Tile::SwapState::Empty);
    EXPECT_EQ(At(1, 0).GetSwapState(), Tile::SwapState::Impossible);
}

TEST_F(TileTest, LocksAreCounted) {
    Tile& tile = At(0, 0);
    tile.Lock();
    tile.Lock();
    // Two locks less one unlock leave a count of one, so the tile still refuses matches and
    // ordinary hits; INFINITE passes the lock.
    tile.Unlock();
    EXPECT_TRUE(tile.IsLocked());
    EXPECT_FALSE(tile.CanMatch());
    EXPECT_TRUE(tile.PreventMatch());
    EXPECT_FALSE(tile.CanHit(nullptr, HitType::ABILITY));
    EXPECT_TRUE(tile.CanHit(nullptr, HitType::INFINITE));
    tile.SetChecked(false);
    tile.Unlock();
    EXPECT_FALSE(tile.IsLocked());
    EXPECT_TRUE(tile.Checked());
    // Every unlock needs its own lock: going below zero throws, and drop locks are checked in the
    // same way.
    EXPECT_THROW(tile.Unlock(), std::logic_error);
    EXPECT_THROW(tile.UnlockDrop(), std::logic_error);

    tile.LockRainbow();
    EXPECT_TRUE(tile.IsLocked() && tile.IsLockedRainbow());
    tile.UnlockRainbow();
    EXPECT_FALSE(tile.IsLocked() || tile.IsLockedRainbow());
    {
        TileLock lock(tile);
        // Moving hands over the one lock. If both objects released it at the end of the block, the
        // second release would go below zero.
        const TileLock moved = std::move(lock);
        EXPECT_EQ(tile.GetLockCount(), 1);
    }
    EXPECT_EQ(tile.GetLockCount(), 0);
}

TEST_F(TileTest, HiddenEntitiesKeepTheirPlace) {
    Tile& tile = At(0, 0);
    Entity& piece = *tile.Piece();
    tile.HideEntities();
    EXPECT_EQ(tile.Piece(), nullptr);
    EXPECT_FALSE(tile.CanPlacePiece());
    // A piece set while the others are hidden gives way to the original when they are restored.
    Put<NormalPiece>(tile, ColorIndex(3));
    tile.RestoreEntities(*board);
    EXPECT_EQ(tile.Piece(), &piece);
}

TEST_F(TileTest, ShuffledEntitiesAreTakenOffOnce) {
    Tile& tile = At(0, 0);
    Entity& piece = *tile.Piece();
    EXPECT_THAT(tile.DetachShuffleEntities(), ElementsAre(&piece));
    // A second call returns the same list although the piece is already off the tile, so callers
    // may ask again before putting it back.
    EXPECT_THAT(tile.DetachShuffleEntities(), ElementsAre(&piece));
    tile.AddOrUpdateEntity(piece);
    EXPECT_EQ(tile.Piece(), &piece);
}

TEST_F(TileTest, ALargeEntityStandsOnAllItsTiles) {
    // The tile given is the lower left corner: two by two from (0, 1) covers x 0 to 1 and y 1 to
    // 2. Only that corner serializes the crate, and it counts as one entity.
    Crate& crate = Put<Crate>(At(0, 1), 2, 2);
    for (Tile* tile : {&At(0, 1), &At(0, 2), &At(1, 1), &At(1, 2)})
        EXPECT_EQ(tile->Piece(), &crate);
    EXPECT_TRUE(crate.CanSerialize(At(0, 1)));
    EXPECT_FALSE(crate.CanSerialize(At(1, 2)));
    EXPECT_EQ(board->GetEntityCount(EntityIndex::TREASURE_PIECE), 1);

    // Where the board ends, it doesn't stay at all.
    Put<Crate>(At(2, 2), 2, 2);
    EXPECT_EQ(At(2, 2).Piece(), nullptr);

    // Destroyed on one tile, it leaves the others.
    At(0, 1).DestroyEntity(&crate);
    for (Tile* tile : {&At(0, 1), &At(0, 2), &At(1, 1), &At(1, 2)})
        EXPECT_EQ(tile->Piece(), nullptr);
}

}  // namespace
}  // namespace board
