#pragma once

#include "board/entities/durable.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// Lies over a piece and takes the hits in its place until it breaks. T has a durability.
template <typename T>
class Lock : public Durable<Hittable<EntityWithParameter<T>>> {
protected:
    Lock(EntityIndex index, int durability)
        : Durable<Hittable<EntityWithParameter<T>>>(index, board::Layer::LOCK) {
        this->parameter->durability = durability;
        this->Answer(
            {Rule::PreventSingleTouch, Rule::PreventGrow, Rule::PreventPropagate, Rule::PreventClimberChange},
            true);
    }
};

}  // namespace board
