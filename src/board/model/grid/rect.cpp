/*
 * Finds the tiles that a rectangular entity covers, moves it from one set of tiles to another, and
 * tells whether walls or other pieces are in its way. The tile lookups all end in
 * GetRectInfoFromPosition: a direction is turned into an offset, and an offset into a position.
 * The place of such an entity is stored twice, as the origin in its IRect and as an entry on each
 * covered tile, so both must change together, as in Relocate.
 */
#include "board/model/grid/rect.h"

#include "board/model/controller/game_controller.h"

namespace board {

namespace RectExtension {

std::vector<Tile*> GetTiles(const IRect& rect, const GameController& gameController) {
    return GetRectInfoFromPosition(rect, gameController, rect.X(), rect.Y()).tiles;
}

RectInfo GetRectInfoFromPosition(const IRect& rect, const GameController& gameController, int posX,
                                 int posY) {
    std::vector<Tile*> tiles = gameController.GetRectAreaTiles(posX, posY, rect.Width(), rect.Height());
    // Cells without a tile drop out, so the list can be shorter than width times height, and an
    // index in it does not tell the cell.
    std::erase(tiles, nullptr);
    return {std::move(tiles), gameController.GetTile(posX, posY)};
}

RectInfo GetRectInfoFromDiff(const IRect& rect, const GameController& gameController, int diffX, int diffY) {
    return GetRectInfoFromPosition(rect, gameController, rect.X() + diffX, rect.Y() + diffY);
}

RectInfo GetRectInfoFromDirection(const IRect& rect, const GameController& gameController,
                                  Direction direction, int distance) {
    Coordinate diff;
    diff.Move(direction, distance);
    return GetRectInfoFromDiff(rect, gameController, diff.Column, diff.Row);
}

Relocation Relocate(Entity& rectEntity, GameController& controller, const Tile& dropFromTile,
                    const Tile& dropToTile) {
    IRect& rect = *rectEntity.As<IRect>();
    Tile* const from = controller.GetTile(rect.X(), rect.Y());
    // The old tiles are found through the origin stored in the rectangle, so this must come before
    // SetPivot. All removals also come before the first addition, because a short step makes the
    // old and new areas overlap, and a later removal would take the entity off a tile it has just
    // been given.
    for (Tile* tile : GetTiles(rect, controller))
        tile->RemoveEntity(&rectEntity);
    const RectInfo moved = GetRectInfoFromDiff(rect, controller, dropToTile.X() - dropFromTile.X(),
                                               dropToTile.Y() - dropFromTile.Y());
    for (Tile* tile : moved.tiles)
        tile->AddOrUpdateEntity(rectEntity);
    // Without a tile at the new origin the stored origin stays as it was, and the result has a
    // null "to".
    if (moved.originTile) SetPivot(rect, *moved.originTile);
    return {from, moved.originTile};
}

void SetPivot(IRect& rect, const Tile& tile) {
    rect.SetX(tile.X());
    rect.SetY(tile.Y());
}

}  // namespace RectExtension

namespace WallChecker {
namespace {

bool HasTop(const Tile* tile) {
    return tile && tile->HasLayer(Layer::TOP_WALL);
}
bool HasRight(const Tile* tile) {
    return tile && tile->HasLayer(Layer::RIGHT_WALL);
}

// Across the upper right corner of that tile.
bool ClosesAscendingCorner(const Tile& lowerLeft) {
    // Four wall segments can meet at the corner. Two that lie in line, or the two that enclose the
    // lower left or the upper right tile, cut the diagonal. The other two pairs enclose only one
    // of the tiles beside it and leave it open, so they are missing below.
    const bool top = HasTop(&lowerLeft), right = HasRight(&lowerLeft);
    const bool topBeyond = HasTop(lowerLeft.Right()), rightBeyond = HasRight(lowerLeft.Up());
    return (top && right) || (top && topBeyond) || (right && rightBeyond) || (topBeyond && rightBeyond);
}

// Across the corner below upperLeft and left of lowerRight.
bool ClosesDescendingCorner(const Tile& upperLeft, const Tile& lowerRight) {
    // The mirror image of the ascending case: the pairs that enclose only the lower left or the
    // upper right tile do not count.
    const bool top = HasTop(upperLeft.Down()), right = HasRight(&upperLeft);
    const bool topBeyond = HasTop(&lowerRight), rightBelow = HasRight(upperLeft.Down());
    return (top && right) || (top && topBeyond) || (right && rightBelow) || (topBeyond && rightBelow);
}

}  // namespace

bool HasWall(const Tile& a, const Tile& b) {
    const int dx = a.X() - b.X();
    const int dy = a.Y() - b.Y();
    if (std::abs(dx) > 1 || std::abs(dy) > 1) return false;
    if (dx == 0 && dy == 0) return false;
    // A wall belongs to the tile to its left or below it, so the one with the smaller coordinate
    // is asked. For a at (3,2) and b at (2,2), dx is 1 and the right wall of b decides.
    if (dy == 0) return HasRight(dx == 1 ? &b : &a);
    if (dx == 0) return HasTop(dy == 1 ? &b : &a);
    // Equal differences mean that one tile lies to the upper right of the other; dx == 1 makes b
    // the lower left one. For a at (3,3) and b at (2,2) the corner above and to the right of b is
    // tested.
    if (dx == dy) return ClosesAscendingCorner(dx == 1 ? b : a);
    return dx == 1 ? ClosesDescendingCorner(b, a) : ClosesDescendingCorner(a, b);
}

}  // namespace WallChecker

namespace RectChecker {
namespace {

// How many visible tiles the rectangle would cover there; below 0 when something is in its way.
int FindSpace(const GameController& controller, const IRect& rect, const Entity& entity, int x, int y) {
    const std::vector<Tile*> tiles = RectExtension::GetRectInfoFromPosition(rect, controller, x, y).tiles;
    if (tiles.empty()) return -1;
    int visible = 0;
    for (const Tile* tile : tiles) {
        // The entity itself is no obstacle, since its old and new places can overlap.
        if (tile->IsLocked() || (tile->Piece() && tile->Piece() != &entity)) return -1;
        // What is hidden there will want its place back.
        if (!tile->HiddenEntities().empty()) return -1;
        // Invisible tiles are no obstacle but give no place to rest either, so they only keep the
        // count below the full area.
        visible += tile->Visible() ? 1 : 0;
    }
    return visible;
}

bool HasSpaceFor(const GameController& controller, const Entity& entity, const IRect& rect,
                 const Tile& dropFromTile, const Tile& dropToTile) {
    // The entity may fall from a tile that is not its origin, so the distance between the two is
    // kept. With the origin at (3,5), a drop from (4,5) to (4,4) has offset (-1,0) and tests the
    // area from (3,4).
    const int offsetX = rect.X() - dropFromTile.X();
    const int offsetY = rect.Y() - dropFromTile.Y();
    const int area = rect.Width() * rect.Height();
    const auto spaceAt = [&](const Tile& tile) {
        return FindSpace(controller, rect, entity, tile.X() + offsetX, tile.Y() + offsetY);
    };
    // Through a portal the whole rectangle must fit at the exit at once; the sliding below does
    // not apply.
    if (dropFromTile.EntrancePortal() && dropToTile.ExitPortal() && spaceAt(dropToTile) != area) return false;
    const Direction direction = dropFromTile.GetDirection(dropToTile);
    // GetDirection gives NONE for tiles that share neither row nor column, and a larger rectangle
    // has no line to slide along then.
    if (direction == Direction::NONE && area > 1) return false;
    // A rectangle that lies partly on cells that pieces only pass through slides on.
    for (const Tile* tile = &dropToTile; tile; tile = tile->Neighbor(direction)) {
        // For a 2x2 entity, 4 means that it can rest here and -1 that it is blocked. Anything from
        // 0 to 3 moves the test one tile further, and running off the board means no space.
        const int space = spaceAt(*tile);
        if (space < 0) return false;
        if (space == area) return true;
    }
    return false;
}

}  // namespace

bool HasSpace(const GameController& controller, const Tile& dropFromTile, const Tile& dropToTile) {
    // The test concerns only movable rectangles. For everything else, true means just that nothing
    // here speaks against the drop.
    if (!dropFromTile.HasRect()) return true;
    Entity* const piece = dropFromTile.Piece();
    const IRect* const rect = piece ? piece->As<IRect>() : nullptr;
    if (!rect || !piece->Answers(Rule::CanMove)) return true;
    return HasSpaceFor(controller, *piece, *rect, dropFromTile, dropToTile);
}

}  // namespace RectChecker

}  // namespace board
