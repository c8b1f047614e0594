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

// The same for the lives alone. A popup's answer may carry it to whoever lets them fly.
class [[nodiscard]] FrozenLives {
public:
    FrozenLives();
    FrozenLives(const FrozenLives&) = delete;
    FrozenLives& operator=(const FrozenLives&) = delete;
    ~FrozenLives();
};

}  // namespace game
