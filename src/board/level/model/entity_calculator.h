#pragma once

#include "board/model/grid/entity_index.h"

#include <optional>
#include <span>

namespace board {

class Tile;

namespace EntityCalculator {

// A kind with a durability counts as often as it has to be hit. Without a display type all of them count.
int CalculateEntityCount(std::span<Tile* const> tiles, EntityIndex index,
                         std::optional<int> displayType = {});

}  // namespace EntityCalculator

}  // namespace board
