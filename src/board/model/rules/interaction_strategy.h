#pragma once

#include "board/model/controller/board_area.h"
#include "board/model/rules/match_interaction.h"
#include "board/model/rules/merge_condition.h"

#include <functional>
#include <optional>

namespace board {

// How a kind of game turns a tap into interactions. Belongs to the initializer and keeps no state of a play.
class IInteractionStrategy {
public:
    virtual ~IInteractionStrategy() = default;

    // None when the tap is refused; an empty list when it made nothing.
    virtual engine::Task<std::optional<Interactions>> Interact(PlayGameController& controller,
                                                               std::span<Tile* const> tiles) const = 0;
    virtual Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile,
                                                     MatchOrigin origin) const = 0;
    // Hands over every interaction that the board offers, in board order, until the visitor returns false.
    // The visitor leaves the board as it is.
    using Visitor = std::function<bool(InteractionPtr)>;
    virtual void CreateInteractionInfos(PlayGameController& controller,
                                        const std::optional<BoardArea>& boardArea,
                                        const Visitor& visit) const = 0;
    virtual bool IsUnstable(PlayGameController& controller,
                            const std::optional<BoardArea>& boardArea) const = 0;
};

// A merge that a tap starts, with the two tiles whose pieces make it.
struct FoundMerge {
    Pooled<MergeCondition> condition;  // none when the tap starts no merge
    Tile* first = nullptr;
    Tile* second = nullptr;
};

// Tap matching: a tap merges special pieces, or else takes the colour group of its tile, or else fires a
// special piece.
class SameMatchInteractionStrategy : public IInteractionStrategy {
public:
    engine::Task<std::optional<Interactions>> Interact(PlayGameController& controller,
                                                       std::span<Tile* const> tiles) const override;
    Pooled<MatchInteraction> CreateMatchData(PlayGameController& controller, Tile& tile,
                                             MatchOrigin origin) const override;
    void CreateInteractionInfos(PlayGameController& controller, const std::optional<BoardArea>& boardArea,
                                const Visitor& visit) const override;
    bool IsUnstable(PlayGameController&, const std::optional<BoardArea>&) const override { return false; }

protected:
    virtual FoundMerge GetMergeCondition(PlayGameController& controller, Tile& tile) const = 0;
    // For a tile that may be tapped.
    virtual engine::Task<std::optional<Interactions>> MergeOrMatch(PlayGameController& controller,
                                                                   Tile& tile) const;
    // Plays the merge up to the moment when the PLAY state executes it, and uses its move.
    virtual engine::Task<> Merge(PlayGameController& controller, Tile& tile, FoundMerge& merge) const;
};

// Merges the whole cluster of special pieces around the tapped one.
class ChainMergeInteractionStrategy : public SameMatchInteractionStrategy {
protected:
    FoundMerge GetMergeCondition(PlayGameController& controller, Tile& tile) const override;
    // The special pieces that reach each other through orthogonal neighbours, the tapped one first.
    static void SelectMergeableTiles(const PlayGameController& controller, Tile& pivotTile,
                                     std::vector<Tile*>& cluster);
};

// Merges the tapped piece with one neighbour.
class AdjacentMergeInteractionStrategy : public SameMatchInteractionStrategy {
protected:
    FoundMerge GetMergeCondition(PlayGameController& controller, Tile& pivot) const override;
};

}  // namespace board
