#pragma once

#include "board/swap/match3_interaction_strategy.h"

namespace board {

class BitBoard;

// Finds the swaps that match on bit boards instead of a copy of the board, in the same order. Its answers
// differ in a few ways: runs end at the area's border, a locked tile in a run marks the match as temporary,
// colourless pieces count as one colour, and two pieces of one colour do not count for each other.
class Match3InteractionStrategyToJob final : public Match3InteractionStrategy {
public:
    // Without an area, in the camera's.
    void CreateInteractionInfos(PlayGameController& controller, const std::optional<BoardArea>& boardArea,
                                const Visitor& visit) const override;
    // By input, what swapping these tiles would match; otherwise the matches that they stand in.
    static std::vector<Pooled<MatchInteraction>> GenerateMatchInteractionDataInJob(
        PlayGameController& controller, const std::optional<BoardArea>& area,
        std::span<const int> tileIndices, MatchOrigin origin);

protected:
    void GenerateMatchInteractions(PlayGameController& controller, const std::optional<BoardArea>& area,
                                   const Visitor& visit) const override;

private:
    static BitBoard CreateBitBoard(const PlayGameController& controller, const BoardArea& area,
                                   std::vector<int>& lockedIndices);
};

}  // namespace board
