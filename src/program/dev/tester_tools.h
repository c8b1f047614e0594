#pragma once

namespace program {

// What the testers' program has on every screen, and the player's lacks.
void RegisterToolComponents();
void StartTools();

}  // namespace program
