#pragma once

#include "board/model/grid/entity.h"
#include "board/model/rules/parameter.h"

namespace board {

// An entity with the record of settings that level files store for its kind.
template <typename T>
class EntityWithParameter : public WithParameter<T, Entity> {
protected:
    explicit EntityWithParameter(EntityIndex index, board::Layer layer = board::Layer::NONE, T parameter = {})
        : WithParameter<T, Entity>(std::move(parameter), index, layer) {}
};

}  // namespace board
