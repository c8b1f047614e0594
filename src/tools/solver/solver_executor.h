#pragma once

#include "board/model/controller/play_game_events.h"
#include "board/model/rules/shuffle.h"
#include "tools/solver/solver.h"
#include "tools/solver/solver_utility.h"

namespace tools {

// Plays one game move by move, as the solver decides, and notes how it went.
//
// A board with a view goes on with the frames of the game, whoever runs them. A board without one is played
// at once, on the current frame loop: that must not be the one that just runs.
class SolverExecutor final : public board::IShuffleEvent,
                             public board::IPlayGameShuffleEvent,
                             public board::IPlayGameCascadeEvent {
public:
    // Plays with the settings that all solvers share.
    static engine::Task<SolverResult> Start(board::PlayGameController& controller, ISolver& solver,
                                            engine::CancellationToken token);

    // Lives until the task has ended, as do the controller and the solver. Cancelled, a game with a view
    // gives no result.
    engine::Task<SolverResult> ExecuteSolver(board::PlayGameController& controller, ISolver& solver,
                                             engine::CancellationToken token, SolverSettings settings);
    // Chooses one move and gives its inputs, none when there is no move. `withMove`: plays it, too.
    engine::Task<std::vector<int>> MoveOne(board::PlayGameController& controller, ISolver& solver,
                                           bool withMove);

    // Every move that the board offers, the best first. Ends with the first that clears the level.
    static std::vector<SolverChoice> GetAvailableChoices(board::PlayGameController& controller,
                                                         IScoreStrategy& scores, IWeightStrategy& weights);
    // Adds what could follow each move, as far as the solver looks ahead.
    static void CalculateExtraScores(ISolver& solver, const SolverSettings& settings,
                                     std::vector<SolverChoice>& choices);

    void OnShuffle() override { ++shuffleCount; }
    void OnShuffleFailed() override { didShuffleFail = true; }
    void OnCascade(int count) override;

private:
    enum class Pass { Moved, Waited, NoMoveLeft, GoneWild };

    Pass Move(board::PlayGameController& controller, ISolver& solver, const SolverSettings& settings,
              SolverResult& result) const;
    void WriteResult(board::PlayGameController& controller, bool isInvalid, SolverResult& result) const;

    int shuffleCount = 0;
    int cascadeCount = 0;
    int maxCascadeCount = 0;
    bool didShuffleFail = false;
};

}  // namespace tools
