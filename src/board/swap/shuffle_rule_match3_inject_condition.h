#pragma once

#include "board/model/rules/shuffle.h"

namespace board {

// Where chance gives no arrangement with a move, it plants one: three of the shuffled pieces take one colour,
// so that a swap completes a line.
class ShuffleRuleMatch3InjectCondition final : public ShuffleRuleBasic {
protected:
    std::vector<ShuffleHistory> Rearrange(PlayGameController& controller, bool isUnstable) const override;
};

}  // namespace board
