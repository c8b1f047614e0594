#pragma once

#include "board/model/rules/interaction_strategy.h"

namespace game {

// A tap on a special piece merges it with all special pieces that it reaches: the strongest pair decides what
// becomes of them, the others are absorbed.
class CustomSameMatchInteractionStrategy final : public board::ChainMergeInteractionStrategy {
protected:
    board::FoundMerge GetMergeCondition(board::PlayGameController& controller,
                                        board::Tile& tile) const override;
    engine::Task<> Merge(board::PlayGameController& controller, board::Tile& tile,
                         board::FoundMerge& merge) const override;
};

}  // namespace game
