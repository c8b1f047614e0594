#pragma once

#include "board/model/controller/board_area.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/parameter.h"

#include <vector>

namespace board {

class Mission;

// Both ends included.
struct MinMax {
    int min = 0;
    int max = 0;
};

// One section of a level larger than the screen, with missions that count only what happens inside it.
class CameraDetailParameter : public Parameter {
public:
    std::unique_ptr<Parameter> Clone() const override {
        return std::make_unique<CameraDetailParameter>(*this);
    }

    bool IsInsideCamera(const Tile& tile) const {
        return x.min <= tile.X() && tile.X() <= x.max && y.min <= tile.Y() && tile.Y() <= y.max;
    }
    BoardArea CreateBoardArea() const { return {x.min, x.max, y.min, y.max}; }

    MinMax x;
    MinMax y;
    std::vector<Mission*> missions;
};

class CameraParameter : public Parameter {
public:
    std::unique_ptr<Parameter> Clone() const override { return std::make_unique<CameraParameter>(*this); }

    std::vector<CameraDetailParameter> cameraDetails;
};

}  // namespace board
