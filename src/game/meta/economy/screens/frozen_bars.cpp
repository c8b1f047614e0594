/*
 * Switches the automatic update of the status overlay, or of the heart status, off for as long as
 * the guard object exists.
 */
#include "game/meta/economy/screens/frozen_bars.h"

#include "game/ui/status/heart_status.h"
#include "game/ui/status/status_overlay.h"

namespace game {

FrozenBars::FrozenBars() {
    StatusOverlay::DisableAutoUpdate();
}

FrozenBars::~FrozenBars() {
    StatusOverlay::EnableAutoUpdate();
}

FrozenLives::FrozenLives() {
    HeartStatus::DisableAutoUpdate();
}

FrozenLives::~FrozenLives() {
    HeartStatus::EnableAutoUpdate();
}

}  // namespace game
