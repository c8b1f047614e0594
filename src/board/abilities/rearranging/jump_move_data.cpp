/*
 * Works out which tiles the moving entity covers at either end of a jump. Both methods dereference
 * targetEntity, so it must be set before they are called.
 */
#include "board/abilities/rearranging/jump_move_data.h"

#include "board/model/grid/rect.h"
#include "board/model/grid/tile.h"

namespace board {
namespace {

std::vector<Tile*> CoveredFrom(Tile* origin, const Entity& entity, const GameController& controller) {
    // A new entity has no fromTile, so its list is empty.
    if (!origin) return {};
    const IRect* const rect = entity.As<IRect>();
    // Without IRect the entity counts as covering one tile.
    if (!rect) return {origin};
    return RectExtension::GetRectInfoFromPosition(*rect, controller, origin->X(), origin->Y()).tiles;
}

}  // namespace

std::vector<Tile*> JumpMoveData::CalculateFromTiles(const GameController& controller) const {
    return CoveredFrom(fromTile, *targetEntity, controller);
}

std::vector<Tile*> JumpMoveData::CalculateToTiles(const GameController& controller) const {
    return CoveredFrom(toTile, *targetEntity, controller);
}

}  // namespace board
