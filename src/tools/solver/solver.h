#pragma once

#include "board/model/controller/play_game_controller.h"
#include "tools/solver/solver_result.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace tools {

// What a solver is made of. It plays a level by itself, one tap after another, so that designers can see how
// hard the level is. The strategies know the board, never a view.

// What a hit or new entity is worth to a move that is tried out.
class IWeightStrategy {
public:
    virtual ~IWeightStrategy() = default;
    virtual float GetMissionWeight() = 0;
    virtual float GetExtraWeight() = 0;
    virtual float GetEntityWeight(const board::Entity& entity) = 0;
    virtual float GetMissionEntityWeight(const board::Entity& entity) = 0;
    virtual float GetTimeBombScore(int leftCount) = 0;
};

struct ScoredMove {
    int score = 0;
    // The board after the move, from strategies that look further ahead.
    std::unique_ptr<board::PlayGameController> after;
};

// What a move is worth.
class IScoreStrategy {
public:
    virtual ~IScoreStrategy() = default;
    // Stands for a move that clears the level.
    virtual int ClearScore() const = 0;
    virtual ScoredMove GetScore(const board::IInteraction& interaction,
                                const board::PlayGameController& controller, IWeightStrategy& weights) = 0;
    // With the best answer to it, where the strategy can look ahead.
    virtual ScoredMove GetScoreByTwoDepth(const board::IInteraction& interaction,
                                          const board::PlayGameController& controller,
                                          IWeightStrategy& weights) {
        return GetScore(interaction, controller, weights);
    }
    // How many moves the solver looks ahead, this one included.
    virtual int Dimension() const { return 1; }
    // The one that it is at, for the log.
    virtual void SetCurrentDimension(int) {}
};

// One move that the solver can make.
struct SolverChoice {
    std::vector<int> inputs;  // the tiles to touch, by index
    int score = 0;
    std::unique_ptr<board::PlayGameController> controller;  // the board after the move, see ScoredMove

    // For logs: "Tile(1):(index)" for each input.
    std::string GetInputIndexString() const;
};

// Whether the solver may move just now.
class IMoveStrategy {
public:
    virtual ~IMoveStrategy() = default;
    virtual bool MoveWhen(board::PlayGameController& controller) = 0;
};

// Which move it makes. There is at least one choice; gives its inputs.
class IPickStrategy {
public:
    virtual ~IPickStrategy() = default;
    virtual std::vector<int> Pick(const std::vector<SolverChoice>& choices) = 0;
};

class ISolver {
public:
    virtual ~ISolver() = default;
    virtual IScoreStrategy& ScoreStrategy() = 0;
    virtual IMoveStrategy& MoveStrategyStrategy() = 0;
    virtual IPickStrategy& PickStrategyStrategy() = 0;
    virtual IWeightStrategy& WeightStrategy() = 0;
    // Plays the game to its end. The solver and the controller outlive the task. None when nothing was
    // played.
    virtual engine::Task<std::optional<SolverResult>> StartSolver(board::PlayGameController& controller,
                                                                  engine::CancellationToken token) = 0;
};

}  // namespace tools
