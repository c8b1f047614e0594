#pragma once

#include <optional>
#include <vector>

namespace board {

class Mission;
class PlayGameController;

class INarrownessCalculationStrategy {
public:
    virtual ~INarrownessCalculationStrategy() = default;
    // How much of the mission is left to do, or none when the strategy does not know this kind.
    virtual std::optional<int> TryCalculateMissionScore(const Mission& mission,
                                                        const PlayGameController& controller) const = 0;
};

// Tells how close a finished level came to the other outcome: a number up to 1. Made when the level has
// loaded.
class NarrownessCalculator {
public:
    // The game's strategies are asked before the framework's own.
    NarrownessCalculator(const PlayGameController& controller,
                         std::vector<const INarrownessCalculationStrategy*> gameStrategies);

    int CalculateMissionScore() const;
    float CalculateNarrowness(bool isWin, int remainMove) const;

private:
    const PlayGameController& controller;
    std::vector<const INarrownessCalculationStrategy*> strategies;
    int initialMissionScore = 0;
};

}  // namespace board
