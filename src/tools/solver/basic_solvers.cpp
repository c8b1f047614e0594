/*
 * Supplies two solvers that bundle strategies and leave the playing to SolverExecutor. Both hand
 * themselves over as the source of those strategies, so the weights a solver holds go with it into
 * the play. One plays the given controller once; the other plays fresh copies and lets each result
 * change the weights for the next.
 */
#include "tools/solver/basic_solvers.h"

#include "board/model/controller/play_game_controller.h"
#include "engine/core/frame_loop.h"
#include "tools/solver/solver_executor.h"

namespace tools {

// Only the weight has a fallback for null; the other three are dereferenced by their getters and
// must be given. The initialisers read the parameters, which hide the members of the same names.
BasicSolver::BasicSolver(std::unique_ptr<IScoreStrategy> score, std::unique_ptr<IMoveStrategy> move,
                         std::unique_ptr<IPickStrategy> pick, std::unique_ptr<IWeightStrategy> weight)
    : score(std::move(score)),
      move(std::move(move)),
      pick(std::move(pick)),
      weight(weight ? std::move(weight) : std::make_unique<DefaultWeightStrategy>()) {}

engine::Task<std::optional<SolverResult>> BasicSolver::StartSolver(board::PlayGameController& controller,
                                                                   engine::CancellationToken token) {
    co_return co_await SolverExecutor::Start(controller, *this, token);
}

BasicSolverWithWeight::BasicSolverWithWeight(std::unique_ptr<IScoreStrategy> score,
                                             std::unique_ptr<IMoveStrategy> move,
                                             std::unique_ptr<IScoreWeightRegulator> regulator,
                                             int repeatCount, std::unique_ptr<IPickStrategy> pick)
    : score(std::move(score)),
      move(std::move(move)),
      weightRegulator(std::move(regulator)),
      repeatCount(repeatCount),
      pick(std::move(pick)) {}

engine::Task<std::optional<SolverResult>> BasicSolverWithWeight::StartSolver(
    board::PlayGameController& controller, engine::CancellationToken token) {
    // Stays none when repeatCount is 0 or less.
    std::optional<SolverResult> last;
    for (int round = 0; round < repeatCount; ++round) {
        // A copy has no view and is played at once, on frames of its own.
        engine::FrameLoop frames(engine::MakeVirtualClock());
        // Cloned anew each round, so that no round goes on from the board of the last. Declared
        // after frames, the copy is destroyed before them.
        const std::unique_ptr<board::PlayGameController> copy = controller.Clone();
        copy->StartGame();
        const SolverResult result = co_await SolverExecutor::Start(*copy, *this, token);
        weightRegulator->Regulate(result, weight);
        last = result;
    }
    co_return last;
}

}  // namespace tools
