#pragma once

namespace tools {

void RegisterRunnerComponents();
// Gives the solver's runner and the play record the game's side, and the panel its tab for the solver's kind.
void StartRunnerTools();

}  // namespace tools
