/*
 * Sums up the entities of one kind on the given tiles, weighted by durability.
 */
#include "board/level/model/entity_calculator.h"

#include "board/model/grid/tile.h"

#include <algorithm>
#include <limits>

namespace board {

int EntityCalculator::CalculateEntityCount(std::span<Tile* const> tiles, EntityIndex index,
                                           std::optional<int> displayType) {
    // Summed in 64 bits, so that large durabilities are capped at the end and do not overflow an
    // int on the way.
    int64_t count = 0;
    for (const Tile* tile : tiles) {
        Entity* const entity = displayType ? tile->GetEntity(index, *displayType) : tile->GetEntity(index);
        if (!entity) continue;
        const IDurability* const durable = entity->As<IDurability>();
        // One entity of durability 3 and one without IDurability give 3 + 1 = 4.
        count += durable ? durable->Durability() : 1;
    }
    return static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
}

}  // namespace board
