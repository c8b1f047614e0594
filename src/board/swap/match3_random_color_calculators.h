#pragma once

#include "board/model/rules/random_color_calculator.h"

// Both colour the open pieces one by one so that none matches, and begin again until the board offers a move.
// When their tries run out they keep the last one, and warn.

namespace board {

// Tries on a copy: the board changes once, and its random source not at all.
class Match3RandomColorCalculator final : public IRandomColorCalculator {
public:
    void Calculate(PlayGameController& controller) const override;
};

class Match3NoCloneRandomColorCalculator final : public IRandomColorCalculator {
public:
    void Calculate(PlayGameController& controller) const override;
};

}  // namespace board
