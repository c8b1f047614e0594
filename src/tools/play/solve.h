#pragma once

#include "tools/play/level_source.h"
#include "tools/solver/solver.h"

namespace tools {

// Plays a new game to its end, on the current frame loop. The same play, by its seed, always ends in the same
// way.
SolverResult Solve(LevelPlay& play, ISolver& solver);

// How well a tester's solver plays.
enum class Skill { Best, Hint, Average, Random };

std::unique_ptr<ISolver> MakeSolver(Skill skill);

}  // namespace tools
