#pragma once

#include "game/play/hints/gravity_hint_timer.h"
#include "game/play/hints/layer_hint_timer.h"
#include "game/play/hints/swap_hint_timer.h"

#include <array>
#include <utility>

namespace game {

// The three hints of one play, driven alike.
class IdleHints {
public:
    IdleHints() {
        for (IHintTimer* timer : Timers())
            timer->Initialize();
    }

    // In each frame in which the board waits for the player, and he does nothing.
    void Update(board::PlayGameController& controller, board::PlayGameView& view) {
        isCounting = true;
        for (IHintTimer* timer : Timers())
            timer->UpdateTimer(controller, view);
    }
    // In each other frame, before anything else moves the pieces.
    void Reset() {
        if (!std::exchange(isCounting, false)) return;
        for (IHintTimer* timer : Timers())
            timer->Reset();
    }

private:
    std::array<IHintTimer*, 3> Timers() { return {&swap, &gravity, &layer}; }

    SwapHintTimer swap;
    GravityHintTimer gravity;
    LayerHintTimer layer;
    bool isCounting = false;
};

}  // namespace game
