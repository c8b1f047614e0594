#pragma once

namespace game {

// While it lives the status bars don't follow the wallet, so that what flies to them can count them up.
class [[nodiscard]] FrozenBars {
public:
    FrozenBars();
    FrozenBars(const FrozenBars&) = delete;
    FrozenBars& operator=(const FrozenBars&) = delete;
    ~FrozenBars();
};

}  // namespace game
