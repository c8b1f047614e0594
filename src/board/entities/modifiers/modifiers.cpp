/*
 * Carries out the palette's changes on a tile and their undoing. The modifiers store what they
 * apply, not what the tile held before, so undoing gives a standard state or a random cube rather
 * than the former content. A null tile is ignored throughout.
 */
#include "board/entities/modifiers/modifiers.h"

#include "board/model/controller/game_controller.h"
#include "board/model/grid/normal_piece.h"

namespace board {

void BaseModifier::PlaceRandomCube(GameController& controller, Tile& tile) {
    NormalPiece* const cube = controller.CreateEntity<NormalPiece>(EntityIndex::NORMAL_PIECE);
    // When no cube can be created, the tile stays as it is.
    if (!cube) return;
    cube->SetColor(ColorIndex::RANDOM);
    tile.SetEntity(*cube);
}

void DropDirectionModifier::Apply(GameController& controller, Tile* tile) {
    if (!tile || tile->DropDirections().Contains(dropDirection)) return;
    tile->AddDropDirection(dropDirection);
    controller.OnUpdateTile(*tile);
}

void DropDirectionModifier::UndoApply(GameController& controller, Tile* tile) {
    // A tile with two directions can lose one; a single one stays, even if it is the one to undo.
    if (!tile || !tile->DropDirections().Contains(dropDirection) || tile->DropDirections().size() < 2) return;
    tile->RemoveDropDirection(dropDirection);
    controller.OnUpdateTile(*tile);
}

void ErasePieceModifier::Apply(GameController&, Tile* tile) {
    if (tile) tile->DestroyEntity(Layer::PIECE);
}

void ErasePieceModifier::UndoApply(GameController& controller, Tile* tile) {
    if (tile) PlaceRandomCube(controller, *tile);
}

void TileModifier::Apply(GameController& controller, Tile* tile) {
    if (tile) ChangeStatus(controller, *tile, status);
}

void TileModifier::UndoApply(GameController& controller, Tile* tile) {
    if (!tile) return;
    // Visible and passable, whatever the tile was before the modifier.
    ChangeStatus(controller, *tile, {.visible = true, .canPassPiece = true});
    if (!tile->Piece()) PlaceRandomCube(controller, *tile);
}

void TileModifier::ChangeStatus(GameController& controller, Tile& tile, Status newStatus) const {
    tile.SetVisible(newStatus.visible);
    tile.SetCanPassThroughPiece(newStatus.canPassPiece);
    // Told after both flags are set, so the controller sees them together.
    controller.OnUpdateTile(tile);
    if (!Visible()) {
        tile.DestroyAllEntitiesForce();
    } else if (tile.Entities().empty()) {
        PlaceRandomCube(controller, tile);
    }
}

}  // namespace board
