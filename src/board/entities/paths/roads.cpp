/*
 * Lays roads along a drag in two steps. Apply first puts a road on a tile that has none, and
 * DragFinished then hands the ordered tiles to MakeRoad, which links each road to its neighbours
 * in the drag. The order of the tiles therefore decides which way a road runs.
 */
#include "board/entities/paths/roads.h"

#include "board/model/controller/game_controller.h"

#include <fmt/format.h>

namespace board {

Road::Road(EntityIndex index, Direction input, Direction output)
    : EntityKind(index, Layer::ROAD, PathType::NONE, input, output) {
    Answer({Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit, Rule::CanDestroy}, false);
}

void Road::Apply(GameController& controller, Tile* tile) {
    if (!tile) return;
    // The tile gets its own clone, because MakeRoad later sets directions on each road separately.
    if (!tile->GetEntity<Road>()) tile->SetEntity(*Clone(controller.Arena()));
    tile->ValidatePiece(Layer::NONE);
}

void Road::DragFinished(GameController& controller, std::span<Tile* const> tiles) {
    // A single tile has no neighbour to take a direction from, so its road keeps what it was
    // cloned with.
    if (tiles.size() >= 2) MakeRoad(controller, tiles);
}

void Road::MakeRoad(GameController& controller, std::span<Tile* const> tiles) {
    for (size_t place = 0; place < tiles.size(); ++place) {
        Tile& tile = *tiles[place];
        Road* const road = tile.GetEntity<Road>();
        if (!road) continue;
        if (road->Type() == PathType::NONE) {
            LayPath(*road, tiles, place);
        } else {
            // A road that already has a type changes only where the drag touches it. Dragging over
            // A, B, C sets both sides of B, but only the output of A and only the input of C, so a
            // strip can be continued from either end.
            if (place > 0) road->SetInput(tile.GetDirection(*tiles[place - 1]));
            if (place + 1 < tiles.size()) road->SetOutput(tile.GetDirection(*tiles[place + 1]));
        }
        controller.OnChangeEntity(tile, *road);
    }
}

std::string Road::ToString() const {
    return fmt::format("[Road({}, {}, {})]", Name(Type()), Name(Input()), Name(Output()));
}

}  // namespace board
