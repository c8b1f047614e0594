#pragma once

#include "tools/solver/solver.h"

#include <algorithm>

namespace tools {

// Goes by the hint that the board would give the player.
class GetScoreByHintStrategy final : public IScoreStrategy {
public:
    // No hint is worth that much: the strategy does not know what a move does.
    int ClearScore() const override { return std::numeric_limits<int>::max(); }
    ScoredMove GetScore(const board::IInteraction& interaction, const board::PlayGameController&,
                        IWeightStrategy&) override {
        return {interaction.Priority(), nullptr};
    }
};

// Taps on while the board still moves; the board decides what becomes of it.
class MoveAnyTimeStrategy final : public IMoveStrategy {
public:
    bool MoveWhen(board::PlayGameController&) override { return true; }
};

// Waits until the board is at rest.
class MoveReadyStateStrategy final : public IMoveStrategy {
public:
    bool MoveWhen(board::PlayGameController& controller) override;
};

class PickOnlyBestStrategy final : public IPickStrategy {
public:
    std::vector<int> Pick(const std::vector<SolverChoice>& choices) override;
};

// Picks like an average player: the best move seven times in ten, else any of the better half.
class PickMostlyBestStrategy final : public IPickStrategy {
public:
    std::vector<int> Pick(const std::vector<SolverChoice>& choices) override;
};

// Picks like a player of some skill: around a place between the worst move (mean 0) and the best (1).
class PickStandardTableStrategy final : public IPickStrategy {
public:
    PickStandardTableStrategy(float mean, float stdDeviation) : mean(mean), stdDeviation(stdDeviation) {}

    float Mean() const { return std::clamp(mean, 0.0f, 1.0f); }
    void SetMean(float value) { mean = value; }
    float StdDeviation() const { return std::clamp(stdDeviation, 0.0f, 1.0f); }
    void SetStdDeviation(float value) { stdDeviation = value; }

    std::vector<int> Pick(const std::vector<SolverChoice>& choices) override;

private:
    float mean;
    float stdDeviation;
};

}  // namespace tools
