/*
 * Plays a level to its end with a chosen solver, frame by frame and without a screen. MakeSolver
 * puts a solver together from a way to score moves and a way to pick one, and Solve lets it play
 * while the frame loop drives the board.
 */
#include "tools/play/solve.h"

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/core/scope_guards.h"
#include "tools/solver/basic_solvers.h"
#include "tools/solver/solver_simulation.h"
#include "tools/solver/solver_strategies.h"

namespace tools {

SolverResult Solve(LevelPlay& play, ISolver& solver) {
    // Some skills leave moves to chance, and draw from where effects do.
    engine::Random& chance = engine::Random::Shared();
    // Takes its copy before the reseeding below, so that the caller's random sequence goes on as
    // if no play had happened.
    const engine::ScopeExit restore([&chance, before = chance] { chance = before; });
    chance = engine::Random(static_cast<uint64_t>(play.board.Seed()));
    engine::FrameLoop& loop = engine::FrameLoop::Current();
    // Updates the board in each frame for as long as frames lives; without it the board would
    // stand still while the solver waits.
    const engine::FrameSubscription frames =
        loop.On(engine::FramePhase::Update, [&play] { play.board.Update(); });
    play.board.StartGame();
    auto solving = solver.StartSolver(play.board, {});
    while (!solving.IsDone())
        loop.RunFrame();
    return *solving.Result();
}

std::unique_ptr<ISolver> MakeSolver(Skill skill) {
    // These two are the Hint skill; the other cases replace one or both.
    std::unique_ptr<IScoreStrategy> score = std::make_unique<GetScoreByHintStrategy>();
    std::unique_ptr<IPickStrategy> pick = std::make_unique<PickOnlyBestStrategy>();
    switch (skill) {
        case Skill::Best:
            score = std::make_unique<GetScoreBySimulationStrategy>();
            break;
        case Skill::Hint:
            break;
        case Skill::Average:
            score = std::make_unique<GetScoreBySimulationStrategy>();
            pick = std::make_unique<PickMostlyBestStrategy>();
            break;
        case Skill::Random:
            // So wide a spread makes all moves alike.
            pick = std::make_unique<PickStandardTableStrategy>(0.5f, 1.0f);
            break;
    }
    return std::make_unique<BasicSolver>(std::move(score), std::make_unique<MoveReadyStateStrategy>(),
                                         std::move(pick));
}

}  // namespace tools
