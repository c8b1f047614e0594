/*
 * Decides when a solver makes its next move and which of the scored choices it takes. Each way of
 * picking returns the inputs of one choice; two of them draw from an ascending list of pointers
 * into the caller's choices. They need at least one choice, since none of them checks for an empty
 * list.
 */
#include "tools/solver/solver_strategies.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/ready_game_state.h"
#include "foundation/core/gaussian_random.h"
#include "foundation/diagnostics/colored_debug.h"
#include "tools/solver/solver_utility.h"

#include <fmt/format.h>

namespace tools {

using foundation::ColoredDebug;
using foundation::DebugColor;

namespace {

// The pointers lead into the given vector, which must outlive the result. Equal scores keep their
// given order.
std::vector<const SolverChoice*> SortByScore(const std::vector<SolverChoice>& choices) {
    std::vector<const SolverChoice*> ascending;
    for (const SolverChoice& choice : choices)
        ascending.push_back(&choice);
    std::ranges::stable_sort(ascending, {}, &SolverChoice::score);
    return ascending;
}

}  // namespace

std::string SolverChoice::GetInputIndexString() const {
    std::string text;
    // Positions count from 1, so the inputs 4 and 9 give "Tile(1):(4)Tile(2):(9)".
    for (size_t position = 0; position < inputs.size(); ++position)
        text += fmt::format("Tile({}):({})", position + 1, inputs[position]);
    return text;
}

bool MoveReadyStateStrategy::MoveWhen(board::PlayGameController& controller) {
    if (controller.GetCurrentStateIndex() != board::GameStateIndex::READY) return false;
    const auto* const ready =
        static_cast<board::ReadyGameState*>(controller.State(board::GameStateIndex::READY));
    return !ready->OnSwapOfMerge();
}

std::vector<int> PickOnlyBestStrategy::Pick(const std::vector<SolverChoice>& choices) {
    // Among equal top scores, the first one given wins.
    const SolverChoice& best = *std::ranges::max_element(choices, {}, &SolverChoice::score);
    if (SolverUtility::IsLogEnabled()) {
        ColoredDebug::Log(fmt::format("Pick [{}] >> Score: {}", best.GetInputIndexString(), best.score),
                          DebugColor::Orange);
    }
    return best.inputs;
}

std::vector<int> PickMostlyBestStrategy::Pick(const std::vector<SolverChoice>& choices) {
    constexpr double shareOfBest = 0.7;
    engine::Random& random = engine::Random::Shared();
    if (random.NextDouble() < shareOfBest) return PickOnlyBestStrategy().Pick(choices);
    const std::vector<const SolverChoice*> ascending = SortByScore(choices);
    const int count = static_cast<int>(ascending.size());
    // With 5 choices this draws from places 2 to 4, so the best can come up here too, on top of
    // its share of 0.7.
    return ascending[static_cast<size_t>(random.Next(count / 2, count))]->inputs;
}

std::vector<int> PickStandardTableStrategy::Pick(const std::vector<SolverChoice>& choices) {
    const std::vector<const SolverChoice*> ascending = SortByScore(choices);
    const auto count = static_cast<double>(choices.size());
    const double drawn =
        foundation::GaussianRandom::NextClamped(Mean() * count, 2 * StdDeviation() * count, 0, count);
    // With 10 choices and a mean of 0.8 the draw centres on place 8. The clamp lets it reach 10,
    // one past the end, so the index is cut to 9.
    return ascending[std::min(static_cast<size_t>(drawn), choices.size() - 1)]->inputs;
}

}  // namespace tools
