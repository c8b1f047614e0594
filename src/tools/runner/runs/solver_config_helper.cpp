/*
 * Builds a solver from three independent parts: how moves are scored, when to move and which move
 * to pick. The settings are read on each call, so a change counts from the next solver on.
 */
#include "tools/runner/runs/solver_config_helper.h"

#include "tools/solver/basic_solvers.h"
#include "tools/solver/solver_simulation.h"
#include "tools/solver/solver_strategies.h"

#include <stdexcept>

#include <fmt/format.h>

namespace tools {

// Each part starts as its first choice and is replaced if the setting holds 1. The dimension, mean
// and deviation are read only for the choices that use them.
std::unique_ptr<ISolver> SolverConfigHelper::GetSolver() {
    std::unique_ptr<IScoreStrategy> score = std::make_unique<GetScoreByHintStrategy>();
    if (IsSecond(ScoreStrategy))
        score = std::make_unique<GetScoreBySimulationStrategy>(SimulationDimension.Get());
    std::unique_ptr<IMoveStrategy> move = std::make_unique<MoveReadyStateStrategy>();
    if (IsSecond(MoveStrategy)) move = std::make_unique<MoveAnyTimeStrategy>();
    std::unique_ptr<IPickStrategy> pick = std::make_unique<PickOnlyBestStrategy>();
    if (IsSecond(PickStrategy))
        pick = std::make_unique<PickStandardTableStrategy>(PickAIMean.Get(), PickAIDeviation.Get());
    return std::make_unique<BasicSolver>(std::move(score), std::move(move), std::move(pick));
}

bool SolverConfigHelper::IsSecond(const std::string& key, int value) {
    if (value != 0 && value != 1) throw std::out_of_range(fmt::format("{} is {}, not 0 or 1", key, value));
    return value == 1;
}

}  // namespace tools
