#pragma once

#include "tools/solver/weight_strategies.h"

namespace tools {

// Plays the controller that it gets.
class BasicSolver : public ISolver {
public:
    // Without weights of its own it takes the default ones.
    BasicSolver(std::unique_ptr<IScoreStrategy> score, std::unique_ptr<IMoveStrategy> move,
                std::unique_ptr<IPickStrategy> pick, std::unique_ptr<IWeightStrategy> weight = nullptr);

    IScoreStrategy& ScoreStrategy() override { return *score; }
    IMoveStrategy& MoveStrategyStrategy() override { return *move; }
    IPickStrategy& PickStrategyStrategy() override { return *pick; }
    IWeightStrategy& WeightStrategy() override { return *weight; }
    engine::Task<std::optional<SolverResult>> StartSolver(board::PlayGameController& controller,
                                                          engine::CancellationToken token) override;

private:
    std::unique_ptr<IScoreStrategy> score;
    std::unique_ptr<IMoveStrategy> move;
    std::unique_ptr<IPickStrategy> pick;
    std::unique_ptr<IWeightStrategy> weight;
};

// Learns from a play how to weigh the next one.
class IScoreWeightRegulator {
public:
    virtual ~IScoreWeightRegulator() = default;
    virtual void Regulate(const SolverResult& result, FileWeightStrategy& weights) = 0;
};

// Plays copies of the controller, one after another, and regulates the weights of the file after each. Gives
// the last result. The controller itself stays as it is.
class BasicSolverWithWeight final : public ISolver {
public:
    BasicSolverWithWeight(std::unique_ptr<IScoreStrategy> score, std::unique_ptr<IMoveStrategy> move,
                          std::unique_ptr<IScoreWeightRegulator> regulator, int repeatCount,
                          std::unique_ptr<IPickStrategy> pick);

    IScoreStrategy& ScoreStrategy() override { return *score; }
    IMoveStrategy& MoveStrategyStrategy() override { return *move; }
    IPickStrategy& PickStrategyStrategy() override { return *pick; }
    IWeightStrategy& WeightStrategy() override { return weight; }
    engine::Task<std::optional<SolverResult>> StartSolver(board::PlayGameController& controller,
                                                          engine::CancellationToken token) override;

private:
    std::unique_ptr<IScoreStrategy> score;
    std::unique_ptr<IMoveStrategy> move;
    std::unique_ptr<IScoreWeightRegulator> weightRegulator;
    int repeatCount;
    std::unique_ptr<IPickStrategy> pick;
    FileWeightStrategy weight;
};

}  // namespace tools
