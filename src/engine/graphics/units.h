#pragma once

#include "engine/graphics/geometry.h"

// One measure for everything that is drawn: the design unit. A phone's screen shows at least 720 x 1280 of
// them, a board tile measures 76 x 80, a sprite is as large as it was drawn, and (0, 0) is the middle of the
// screen. Positions in the world, on the board and in a popup differ only by the place of their parents, so
// an object can change its parent without a change of scale.

namespace engine {

inline constexpr Vec2 designSize{720, 1280};

// Heights, distances and speeds that level designers give in world units (how high a piece jumps, how far a
// path bends, how long a beam takes per unit) are multiplied by this; a scale of 0.01 given for an object in
// the world is 1 here.
inline constexpr float worldUnit = 100;

}  // namespace engine
