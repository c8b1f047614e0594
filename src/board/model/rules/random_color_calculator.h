#pragma once

namespace board {

class PlayGameController;

// Colours the pieces whose colour a level leaves open.
class IRandomColorCalculator {
public:
    virtual ~IRandomColorCalculator() = default;
    virtual void Calculate(PlayGameController& controller) const = 0;
};

// Draws until the board offers an interaction, so often at most.
class SameMatchRandomColorCalculator : public IRandomColorCalculator {
public:
    static constexpr int RANDOM_RETRY_COUNT = 100;
    void Calculate(PlayGameController& controller) const override;
};

class ZeroRandomColorCalculator : public IRandomColorCalculator {
public:
    void Calculate(PlayGameController&) const override {}
};

}  // namespace board
