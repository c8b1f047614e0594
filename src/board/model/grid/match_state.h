#pragma once

#include <cstdint>

namespace board {

// How far a turn has got with an entity. DESTROYED is final.
enum class MatchState : int32_t { READY = 0, HIT = 1, USE_ABILITY = 2, DESTROYED = 3 };

const char* Name(MatchState state);

// What a tile or an entity is drawn for.
enum class DrawMode : int32_t {
    GAME = 0,
    EDITOR = 1,
    EDITOR_FOR_PLACEMENT = 2,
    MISSION = 3,
    MISSION_FOR_PLACEMENT = 4
};

}  // namespace board
