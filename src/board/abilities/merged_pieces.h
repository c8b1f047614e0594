#pragma once

#include "board/model/grid/tile.h"

#include <span>

namespace board {

class Ability;

// What abilities do with the pieces of their merge. A merge fires on the tile where it happens, that of the
// first merged piece and that of the second.
namespace MergedPieces {

// The abilities of the pieces themselves do not fire.
void Destroy(std::span<Tile* const> targets);
// Whatever else stands on their tiles takes a hit.
void HitTiles(PlayGameController& controller, std::span<Tile* const> targets, bool hasSpread);
bool HaveSpread(std::span<Tile* const> targets);
// What the piece on the tile would fire, for another to carry. Throws std::logic_error when it has nothing to
// fire.
Ability& TakeAbility(PlayGameController& controller, const Tile& tile, bool hasSpread);
// Gives an ability that has a colour that of the piece on the tile, and says which it is. Throws
// std::logic_error when the piece has none.
ColorIndex TakeColor(Ability& ability, const Tile& tile);

}  // namespace MergedPieces

}  // namespace board
