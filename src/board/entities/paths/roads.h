#pragma once

#include "board/entities/paths/path_entity.h"

namespace board {

// The track that followers walk: they leave a tile towards its road's output.
class Road : public EntityKind<Road, PathEntity<PathParameter>> {
public:
    // Leaves a road that lies there already, so that a drag across it joins it.
    void Apply(GameController& controller, Tile* tile) override;
    void DragFinished(GameController& controller, std::span<Tile* const> tiles) override;
    std::string ToString() const override;

protected:
    Road(EntityIndex index, Direction input, Direction output);

private:
    static void MakeRoad(GameController& controller, std::span<Tile* const> tiles);
};

class PermanentRoad : public EntityKind<PermanentRoad, Road> {
public:
    PermanentRoad(Direction input, Direction output)
        : EntityKind(EntityIndex::PERMANENT_ROAD, input, output) {
        Answer(Rule::PreventSpread, true);
    }
};

// Is taken up behind the follower.
class RemovableRoad : public EntityKind<RemovableRoad, Road> {
public:
    RemovableRoad(Direction input, Direction output)
        : EntityKind(EntityIndex::REMOVABLE_ROAD, input, output) {}
};

}  // namespace board
