#pragma once

#include "board/model/grid/flags.h"

#include <cstdint>

namespace board {

// What an entity is, as far as the rules ask for more than its index: the capabilities that it has (an
// interface of capabilities.h) and the few families that every tile is asked for. A new one takes the next
// free bit; other kinds need none (entity_kind.h).
enum class Trait : uint64_t {
    Color = 1ull << 0,
    Rect = 1ull << 1,
    Group = 1ull << 2,
    Durability = 1ull << 3,
    Conveyor = 1ull << 4,
    Validator = 1ull << 5,
    Portal = 1ull << 6,
    TimeBomb = 1ull << 7,
    TurnInvincible = 1ull << 8,
    RollUp = 1ull << 9,
    PermanentSpreader = 1ull << 10,
    ChangeEveryTurn = 1ull << 11,
    HoldsReferences = 1ull << 12,  // to tiles, entities or missions of its board, see Entity::MoveToCopy
    Path = 1ull << 14,
    WatchesMatchState = 1ull << 15,

    NormalPiece = 1ull << 16,
    ColoredRainbowPiece = 1ull << 17,
    Creator = 1ull << 18,
    Wall = 1ull << 19,
    EntrancePortal = 1ull << 20,
    ExitPortal = 1ull << 21,
    ReverseGravityPanel = 1ull << 22,
    Boss = 1ull << 58,
};
using Traits = Flags<Trait>;

}  // namespace board
