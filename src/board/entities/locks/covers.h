#pragma once

#include "board/entities/durable.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// Takes hits on a layer other than the piece's.
using DurableLayer = Durable<Hittable<EntityWithParameter<DurabilityParameter>>>;

// Lies over a cube, moves with it and takes the direct hits in its place.
class DurableCover : public EntityKind<DurableCover, DurableLayer> {
public:
    explicit DurableCover(int durability);

    virtual int DURABILITY_MAX() const { return 1; }
    virtual bool CanCreateOn(const Tile& tile) const;
    // One that a level puts elsewhere is gone before the first move.
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;
};

// Marks a tile whose cube gets a cover between two moves.
class MakeDurableCoverPanel : public EntityKind<MakeDurableCoverPanel, EntityWithParameter<ZeroParameter>> {
public:
    MakeDurableCoverPanel();
};

// Lies under the piece, and loses a layer to the hits that get through: one in a frame at most.
class NormalShade : public EntityKind<NormalShade, DurableLayer> {
public:
    explicit NormalShade(int durability, int displayType = 0);

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    int64_t hitFrame = 0;
};

}  // namespace board
