#include "game/meta/economy/screens/frozen_bars.h"

#include "game/ui/status/status_overlay.h"

namespace game {

FrozenBars::FrozenBars() {
    StatusOverlay::DisableAutoUpdate();
}

FrozenBars::~FrozenBars() {
    StatusOverlay::EnableAutoUpdate();
}

}  // namespace game
