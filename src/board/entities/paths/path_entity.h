#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

#include <span>

namespace board {

const char* Name(PathType type);

// One tile of a road, a roll-up or a belt. T is a path parameter; `Path` is IPath or what extends it.
template <typename T, typename Path = IPath>
class PathEntity : public EntityWithParameter<T>, public Path {
public:
    // NONE without a parameter record.
    PathType Type() const override { return this->parameter ? this->parameter->type : PathType::NONE; }
    Direction Input() const override { return this->parameter ? this->parameter->input : Direction::NONE; }
    Direction Output() const override { return this->parameter ? this->parameter->output : Direction::NONE; }
    void SetType(PathType type) override { Record().type = type; }
    void SetInput(Direction input) override { Record().input = input; }
    void SetOutput(Direction output) override { Record().output = output; }
    IPath* AsPath() override { return this; }

protected:
    PathEntity(EntityIndex index, board::Layer layer, PathType type, Direction input, Direction output)
        : EntityWithParameter<T>(index, layer) {
        this->Answer(Rule::CanMove, false);
        Record().type = type;
        Record().input = input;
        Record().output = output;
    }

    T& Record() { return this->parameter ? *this->parameter : this->parameter.emplace(); }
};

// Gives the path on tiles[place] the type and the directions that it has in a drag over these tiles.
void LayPath(IPath& path, std::span<Tile* const> tiles, size_t place);

}  // namespace board
