#pragma once

#include <cstdint>
#include <string>

namespace board {

// What hits an entity. Kinds react to it, and level tables name it by its value.
enum class HitType : int32_t {
    NONE = 0,  // sends no splash
    MATCH = 1,
    ABILITY = 2,
    RAINBOW = 3,
    ARRIVED = 4,
    LINE = 5,
    FLY_AWAY = 6,
    INFINITE = 7,  // goes through the locks of tiles
    SINGLE_ACTIVATION = 8,
    RAINBOW_CONVERT = 9,
    CHAIN_MERGE = 10,
    SINGLE_TOUCH_ACTIVATION = 11,
};

const char* Name(HitType type);

// An entity's answer to a hit.
struct HitResult {
    static const HitResult NONE;
    static const HitResult PREVENT;

    bool Changed = false;     // durability or state: only such hits are reported
    bool Destroyed = false;   // broke and is to be destroyed
    bool PreventHit = false;  // shields what stands below it on the tile

    std::string ToString() const;
    bool operator==(const HitResult&) const = default;
};

inline constexpr HitResult HitResult::NONE{};
inline constexpr HitResult HitResult::PREVENT{false, false, true};

}  // namespace board
