#pragma once

#include "board/entities/durable.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/piece.h"

namespace board {

enum class Mobility {
    Fixed,
    FixedButSwappable,  // does not stand in the way of a swap
    Falls,
    FallsUnswappable,
};

// Takes the place of a piece and matches nothing.
template <typename T>
class BlockerPiece : public Hittable<Piece<T>> {
protected:
    BlockerPiece(EntityIndex index, Mobility mobility, Splashes splashes) : Hittable<Piece<T>>(index) {
        this->Answer({Rule::PreventMatch, Rule::PreventSpread}, true);
        this->Answer(Rule::CanMove, mobility == Mobility::Falls || mobility == Mobility::FallsUnswappable);
        this->Answer(Rule::PreventSwap,
                     mobility == Mobility::Fixed || mobility == Mobility::FallsUnswappable);
        this->SetSplashes(splashes);
    }
};

// A blocker that breaks after so many hits.
template <typename T = DurabilityParameter>
class DurableBlocker : public Durable<BlockerPiece<T>> {
protected:
    DurableBlocker(EntityIndex index, Mobility mobility, Splashes splashes, int durability)
        : Durable<BlockerPiece<T>>(index, mobility, splashes) {
        this->parameter->durability = durability;
    }
};

}  // namespace board
