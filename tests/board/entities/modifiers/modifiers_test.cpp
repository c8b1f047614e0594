/*
 * Checks edits made to tiles outside of normal play, and the entity that stands for several
 * others. The modifiers are applied and undone without starting the board, which is why their
 * cubes still have the colour RANDOM at the end. The multi entity is placed after Start, where it
 * gives way to its parts.
 */
#include "board/entities/modifiers/modifiers.h"

#include "board/entities/locks/covers.h"
#include "board/entities/modifiers/auxiliary_entities.h"
#include "board/level/json/json_serialization_manager.h"
#include "support/framework_play.h"

#include <gmock/gmock.h>

namespace board {
namespace {

using testing::ElementsAre;

TEST(ModifierTest, MakesHolesAndEmptyTilesAndUndoesThemWithARandomCube) {
    FrameworkPlay play({"01."});
    play.Put<NormalShade>(0, 0, 1);
    TileModifier hole({.visible = false, .canPassPiece = false});
    ErasePieceModifier eraser;
    hole.Apply(*play.board, &play.At(0, 0));
    eraser.Apply(*play.board, &play.At(1, 0));
    EXPECT_THAT(play.Picture(), ElementsAre("#.."));

    // Undoing does not bring back what was there: the colours 0 and 1 and the shade are lost, and
    // both tiles get a random cube. Showing the empty tile (2, 0) fills it in the same way.
    hole.UndoApply(*play.board, &play.At(0, 0));
    eraser.UndoApply(*play.board, &play.At(1, 0));
    TileModifier({.visible = true}).Apply(*play.board, &play.At(2, 0));
    for (const Tile* tile : play.board->Tiles()) {
        ASSERT_THAT(tile->GetLayers(), ElementsAre(Layer::PIECE));
        EXPECT_TRUE(tile->Visible() && tile->CanPassThroughPiece());
        EXPECT_EQ(tile->Piece()->GetColor(), ColorIndex::RANDOM);
    }
}

TEST(ModifierTest, LeavesATileItsLastDropDirection) {
    FrameworkPlay play({"0"});
    Tile& tile = play.At(0, 0);
    DropDirectionModifier left(Direction::LEFT);
    left.Apply(*play.board, &tile);
    EXPECT_THAT(tile.DropDirections(), ElementsAre(Direction::DOWN, Direction::LEFT));
    // Removing DOWN works because LEFT remains. Removing LEFT would leave the piece no way to
    // fall, so it is kept.
    DropDirectionModifier(Direction::DOWN).UndoApply(*play.board, &tile);
    left.UndoApply(*play.board, &tile);
    EXPECT_THAT(tile.DropDirections(), ElementsAre(Direction::LEFT));
}

TEST(MultiEntityTest, DissolvesInPlayAndIsRefusedInALevel) {
    FrameworkPlay play({"."});
    const Entity* const cube = play.game->templates.at(EntityIndex::NORMAL_PIECE);
    const Entity* const shade = play.game->templates.at(EntityIndex::NORMAL_SHADE);
    play.Start();
    auto& multi = play.Put<MultiEntity>(0, 0, std::vector{cube, shade});
    EXPECT_THAT(play.At(0, 0).GetLayers(), ElementsAre(Layer::SHADE, Layer::PIECE));
    EXPECT_TRUE(play.At(0, 0).Piece()->GetColor().IsRealColor());
    // The order of the parts does not matter to the comparison, and fewer parts sort first.
    EXPECT_EQ(MultiEntity({shade, cube}).CompareTo(&multi), 0);
    EXPECT_EQ(MultiEntity({shade}).CompareTo(&multi), -1);

    // Puts the undissolved entity back on the tile, so that the saved level contains it and the
    // load has something to refuse.
    play.At(0, 0).AddOrUpdateEntity(multi);
    PlayGameController loaded(play.game, {});
    EXPECT_THAT(JsonSerializationManager::Load(loaded, JsonSerializationManager::Save(*play.board)).message,
                testing::HasSubstr("배치될 수 없는 엔티티임"));
}

}  // namespace
}  // namespace board
