#pragma once

namespace game {

class CustomPlayGameController;

// Spends the boosters that the player chose before the level, and has the play bring their pieces. None is
// chosen afterwards, so that no later play pays for them again.
void ApplyReadyBoosters(CustomPlayGameController& controller);
// Those of the streak of wins come on top, and cost nothing.
void ApplyPicnicBasketBoosters(CustomPlayGameController& controller);

}  // namespace game
