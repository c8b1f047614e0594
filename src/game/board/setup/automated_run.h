#pragma once

#include "foundation/diagnostics/singleton.h"

namespace game {

// What the testers' tools tell the game while they play it. In the player's program it stays as it is.
struct AutomatedRun : foundation::Singleton<AutomatedRun> {
    // The launch arguments have taken the run over.
    bool hasLaunchHandler = false;
    bool isSolverActive = false;
    float allowedMoveMultiplier = 1;  // of the solver's run
};

}  // namespace game
