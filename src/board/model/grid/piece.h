#pragma once

#include "board/model/grid/entity_with_parameter.h"

namespace board {

// The base of what stands in the piece slot of a tile, where nothing else fits beside it.
template <typename T>
class Piece : public EntityWithParameter<T> {
protected:
    explicit Piece(EntityIndex index, T parameter = {})
        : EntityWithParameter<T>(index, Layer::PIECE, std::move(parameter)) {
        this->Answer(Rule::CanPlacePiece, false);
    }
};

// The base of the pieces that fire when they are destroyed: lines, bombs, rainbows, fly-aways.
template <typename T>
class SpecialPiece : public Piece<T> {
protected:
    explicit SpecialPiece(EntityIndex index, T parameter = {}) : Piece<T>(index, std::move(parameter)) {
        this->Answer({Rule::CanMatch, Rule::CanGrow, Rule::CanPropagate}, true);
        this->Answer({Rule::PreventSendSplashHit, Rule::PreventGrow, Rule::PreventPropagate}, false);
    }
};

}  // namespace board
