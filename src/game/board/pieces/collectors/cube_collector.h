#pragma once

#include "board/model/controller/play_game_controller.h"
#include "board/model/grid/tile_lock.h"

#include <algorithm>
#include <limits>

namespace game {

// The cubes on their way to one collector, which has a durability.
//
// They count in the first frame of play after they have landed, never within the blast that sent them,
// whatever the view. The turn does not end before, so that a level is not lost while its last goal is in the
// air.
class CubeFlights {
public:
    CubeFlights() = default;
    // On a copy they have all landed.
    CubeFlights(const CubeFlights& other)
        : collectingOperationCount(other.collectingOperationCount), landed(other.collectingOperationCount) {}

    // Some of its durability is not spoken for yet.
    bool HasRoom(const board::IDurability& collector) const {
        return collector.Durability() > collectingOperationCount;
    }
    // The collector's tile is held by that lock until the cube has landed.
    engine::Task<> Fly(board::PlayGameController& controller, board::Entity& collector,
                       board::Tile& parentTile, board::Tile& cubeTile, board::Entity& cube,
                       board::TileLock::Kind lockKind);
    // By one for each cube that has landed. True when that has used it up.
    bool DecreaseDurability(board::PlayGameController& controller, board::Entity& collector,
                            board::Tile& parentTile);

private:
    class Flight;

    int collectingOperationCount = 0;  // sent and not counted yet
    int landed = 0;                    // of those
};

// Whose turn it is: the lowest number among the collectors of that kind and colour that are in play and still
// collect. The greatest int when there is none.
template <typename Kind>
int LowestCollecting(board::PlayGameController& controller, const Kind& asking, int (Kind::*number)() const) {
    int lowest = std::numeric_limits<int>::max();
    for (const board::Tile* tile : controller.PlayingTiles()) {
        const board::Entity* const entity = tile->GetEntity(asking.Layer());
        const Kind* const other = entity && entity->Index() == asking.Index() ? entity->As<Kind>() : nullptr;
        if (other && other->Durability() >= 1 && other->Color() == asking.Color())
            lowest = std::min(lowest, (other->*number)());
    }
    return lowest;
}

inline bool IsCubeOf(board::ColorIndex color, const board::Entity& entity) {
    return entity.Index() == board::EntityIndex::NORMAL_PIECE && entity.GetColor() == color;
}

}  // namespace game
