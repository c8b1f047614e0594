#include "tools/solver/solver_utility.h"

#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/colored_debug.h"

namespace tools {

bool SolverUtility::IsGameEnd(const board::PlayGameController& controller) {
    return controller.GetCurrentStateIndex() == board::GameStateIndex::FAIL ||
           controller.AllowedMove() == 0 || controller.IsMissionCompleted() ||
           controller.DidTimeBombExploded();
}

void SolverUtility::LogEndlessLoop() {
    // Thrice, so that nobody misses it among the many lines of a run.
    for (int time = 0; time < 3; ++time)
        foundation::ColoredDebug::Log("It's infinity Loop!!", foundation::DebugColor::Cyan);
}

}  // namespace tools
