#pragma once

#include "board/model/grid/entity.h"
#include "board/model/rules/parameter.h"

#include <optional>

namespace board {

// An entity with the record of settings that level files store for its kind. The record is part of the entity
// and is copied with it.
template <typename T>
class EntityWithParameter : public Entity {
public:
    void SetParameter(const Parameter* newParameter) override {
        if (newParameter && typeid(*newParameter) == typeid(T)) {
            parameter = static_cast<const T&>(*newParameter);
        } else {
            parameter.reset();
        }
    }
    board::Parameter* GetParameter() override { return parameter ? &*parameter : nullptr; }
    const std::type_info& GetParameterType() const override { return typeid(T); }

protected:
    explicit EntityWithParameter(EntityIndex index, board::Layer layer = board::Layer::NONE, T parameter = {})
        : Entity(index, layer), parameter(std::move(parameter)) {}

    std::optional<T> parameter;
};

}  // namespace board
