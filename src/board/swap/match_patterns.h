#pragma once

#include "board/model/grid/entity_index.h"
#include "board/model/rules/match_condition.h"

// The shapes that match in a game of swaps. They overlap, and the first of the game's list that fits wins: a
// line of four is one of three too, and a corner is a cross.

namespace board {

class PatternMatchCondition : public MatchCondition {
public:
    // All four runs.
    void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const override;
    // None in a game that lacks the kind: the match then only clears its tiles.
    Entity* MakeEntity(PlayGameController& controller, const MatchInteraction& interaction) const override;
    int GetHintPriority(const MatchInteraction&) const override { return hintPriority; }

protected:
    PatternMatchCondition(bool hasColor, EntityIndex madeKind, int hintPriority,
                          ConditionPattern pattern = {})
        : MatchCondition(hasColor, std::move(pattern)), madeKind(madeKind), hintPriority(hintPriority) {}

private:
    EntityIndex madeKind;
    int hintPriority;
};

// Clears one line, the vertical one if both are long enough. Knows where a shuffle can plant a move.
class ThreeStraightMatchCondition final : public PatternMatchCondition {
public:
    static constexpr size_t CAN_MATCH_COUNT = 2;

    explicit ThreeStraightMatchCondition(bool hasColor);
    bool CanMatch(const MatchInteraction& interaction) const override;
    void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const override;
};

// Likewise, and leaves a line piece that lies across it.
class FourStraightMatchCondition final : public PatternMatchCondition {
public:
    explicit FourStraightMatchCondition(bool hasColor)
        : PatternMatchCondition(hasColor, EntityIndex::LINE_PIECE, 30) {}
    bool CanMatch(const MatchInteraction& interaction) const override;
    void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const override;
    Entity* MakeEntity(PlayGameController& controller, const MatchInteraction& interaction) const override;
};

class FiveStraightMatchCondition final : public PatternMatchCondition {
public:
    explicit FiveStraightMatchCondition(bool hasColor)
        : PatternMatchCondition(hasColor, EntityIndex::RAINBOW_PIECE, 50) {}
    bool CanMatch(const MatchInteraction& interaction) const override;
};

// Two by two, with whatever runs on from the tile.
class SquareMatchCondition final : public PatternMatchCondition {
public:
    explicit SquareMatchCondition(bool hasColor)
        : PatternMatchCondition(hasColor, EntityIndex::FLY_AWAY_PIECE, 20) {}
    bool CanMatch(const MatchInteraction& interaction) const override;
    void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const override;
};

// An L of two arms of three, seen from its corner.
class CornerMatchCondition final : public PatternMatchCondition {
public:
    explicit CornerMatchCondition(bool hasColor)
        : PatternMatchCondition(hasColor, EntityIndex::BOMB_PIECE, 40) {}
    bool CanMatch(const MatchInteraction& interaction) const override;
};

// A row and a column of three that share the tile: a plus, a T or an L.
class CrossingMatchCondition : public PatternMatchCondition {
public:
    bool CanMatch(const MatchInteraction& interaction) const final;

protected:
    using PatternMatchCondition::PatternMatchCondition;
};

class CrossMatchCondition final : public CrossingMatchCondition {
public:
    explicit CrossMatchCondition(bool hasColor)
        : CrossingMatchCondition(hasColor, EntityIndex::CROSS_PIECE, 40) {}
};

class ThreeDoubleMatchCondition final : public CrossingMatchCondition {
public:
    explicit ThreeDoubleMatchCondition(bool hasColor)
        : CrossingMatchCondition(hasColor, EntityIndex::BOMB_PIECE, 30) {}
};

}  // namespace board
