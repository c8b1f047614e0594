#pragma once

#include "engine/core/tasks/task.h"

namespace board {
class PlayGameController;
}

// What the steps wait for before they act. Each wait is cancelled when the play is left.
namespace game {

// Until the effects of a move are over, and a moment longer for the eye. Pieces may still be falling.
// Without a view effects take no time, and neither does this.
engine::Task<> WaitForMoveToSettle(board::PlayGameController& controller);
// Until the view shows no piece on its way.
engine::Task<> WaitForPiecesToRest(board::PlayGameController& controller);

namespace Glintberry {

// Until nothing holds the board and nothing moves on it.
engine::Task<> SolverAsync(board::PlayGameController& controller);

}  // namespace Glintberry
}  // namespace game
