#pragma once

#include "board/setup/framework_game.h"

namespace board {

struct SwapOptions {
    enum class Matcher { Plain, Job };
    enum class Calculator { Copying, NoClone };
    // What two lines of three leave that make no corner: a cross piece or a bomb.
    enum class Crossing { Cross, ThreeDouble };

    Matcher matcher = Matcher::Plain;
    Calculator calculator = Calculator::Copying;
    Crossing crossing = Crossing::Cross;
    bool enableEmptySwap = false;
    bool enableMergeWithSwap = false;
};

// The framework's kinds and steps as a game of swaps, for tools and tests. Special pieces keep the colour of
// their match, and fire when they are matched or hit.
class SwapGame final : public FrameworkGame {
public:
    explicit SwapGame(SwapOptions options = {});

    board::GameType GameType() const override { return GameType::Match3; }
    const IInteractionStrategy& InteractionStrategy() const override { return *strategy; }
    const IRandomColorCalculator& RandomColorCalculator() const override { return *calculator; }
    bool EnableEmptySwap() const override { return options.enableEmptySwap; }
    bool EnableMergeWithSwap() const override { return options.enableMergeWithSwap; }

private:
    void SetMatchConditions();
    void SetMergeConditions();

    SwapOptions options;
    const IInteractionStrategy* strategy;
    const IRandomColorCalculator* calculator;
};

}  // namespace board
