#pragma once

namespace game {

// The game has no seasonal looks so far.
struct SeasonHelper {
    static constexpr bool IsChristmasSeason() { return false; }
    static constexpr bool IsHalloweenSeason() { return false; }
    static constexpr const char* GetLevelPageBgmName() { return "bgm_play"; }
};

}  // namespace game
