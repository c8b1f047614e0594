#pragma once

namespace game {

// The coin packs of the store's catalogue.
struct TillwardConstant {
    static constexpr const char* coins1000Id = "coin1000";
    static constexpr const char* coins5000Id = "coin5000";
    static constexpr const char* coins10000Id = "coin10000";
    static constexpr const char* coins25000Id = "coin25000";
    static constexpr const char* coins50000Id = "coin50000";
    static constexpr const char* coins100000Id = "coin100000";
};

}  // namespace game
