#pragma once

#include "board/model/rules/interaction_strategy.h"

namespace board {

// Games of swaps: two neighbours change places, and stay if that makes a match or a merge. A tap only fires a
// special piece.
class Match3InteractionStrategy : public IInteractionStrategy {
public:
    engine::Task<std::optional<Interactions>> Interact(PlayGameController& controller,
                                                       std::span<Tile* const> tiles) const override;
    Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile,
                                             MatchOrigin origin) const override;
    // Single touches, then merges, then matches. All name the board's own tiles, and may be kept.
    void CreateInteractionInfos(PlayGameController& controller, const std::optional<BoardArea>& boardArea,
                                const Visitor& visit) const override;
    // The board holds a match.
    bool IsUnstable(PlayGameController& controller, const std::optional<BoardArea>& boardArea) const override;

protected:
    virtual void GenerateMatchInteractions(PlayGameController& controller,
                                           const std::optional<BoardArea>& area, const Visitor& visit) const;

    // Given a merge: it happens without a swap.
    virtual bool OnlyMerge(const PlayGameController& controller, const Tile& a, const Tile& b) const;
    // Given the merge and the matches that a swap has made: the pieces go back.
    virtual bool IsRollBack(const Interactions& made) const { return made.empty(); }
    // Takes the swap back, or spends the move.
    virtual engine::Task<> AfterSwap(PlayGameController& controller, Tile& a, Tile& b, bool isRollBack) const;
    static bool CanStartSwap(const Tile& tile, const std::optional<BoardArea>& area);
    // The colour by which the tile's piece joins a run, or NONE. Whether the tile is locked plays no part.
    static ColorIndex GetRunColor(const Tile& tile);

private:
    engine::Task<std::optional<Interactions>> SwapOrMerge(PlayGameController& controller, Tile& a,
                                                          Tile& b) const;
    // False when the visitor has had enough.
    static bool GenerateSingleTouchInteractions(PlayGameController& controller,
                                                const std::optional<BoardArea>& area, const Visitor& visit);
    static bool GenerateMergeInteractions(PlayGameController& controller,
                                          const std::optional<BoardArea>& area, const Visitor& visit);
    // Each tile with its right neighbour and with the one above, where the two can be swapped.
    static bool ForEachPair(PlayGameController& controller, const std::optional<BoardArea>& area,
                            const std::function<bool(Tile&, Tile&)>& visit);
    static void FindRun(const PlayGameController& controller, MatchInteraction& match, Direction direction);
};

}  // namespace board
