#pragma once

#include "board/level/model/clonable_parameter.h"
#include "board/model/controller/board_area.h"

#include <cstdint>
#include <vector>

namespace board {

class Mission;
class Tile;

enum class CameraType : int32_t { STATIC = 0, CHASE_MISSION = 1 };
enum class SearchDirection : int32_t {
    DOWN_TO_TOP = 0,
    TOP_TO_DOWN = 1,
    LEFT_TO_RIGHT = 2,
    RIGHT_TO_LEFT = 3
};

// Both ends included.
struct MinMax {
    int min = 0;
    int max = 0;
};

// One section of a level larger than the screen, with missions that count only what happens inside it.
class CameraDetailParameter : public ClonableParameter<CameraDetailParameter> {
public:
    bool IsInsideCamera(const Tile& tile) const { return CreateBoardArea().IsInside(tile); }
    BoardArea CreateBoardArea() const { return {x.min, x.max, y.min, y.max}; }

    // Where the section began, and where it has moved to.
    MinMax initialX;
    MinMax initialY;
    MinMax x;
    MinMax y;
    CameraType cameraType = CameraType::STATIC;
    SearchDirection searchDirection = SearchDirection::DOWN_TO_TOP;
    int offset = 0;
    std::vector<Mission*> missions;  // some of them none
};

class CameraParameter : public ClonableParameter<CameraParameter> {
public:
    std::vector<CameraDetailParameter> cameraDetails;
};

}  // namespace board
