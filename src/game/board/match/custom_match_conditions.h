#pragma once

#include "board/model/rules/same_match.h"
#include "game/board/match/booster_type.h"

namespace game {

// A tapped colour group of two or more matches, and its size decides which special piece it leaves. A
// tapped rainbow counts with the cubes of its colour beside it, but takes none along: its beams clear them.
class CustomSameMatchCondition final : public board::SameMatchCondition {
public:
    static constexpr int MinCountFly = 5;
    static constexpr int MinCountLine = 6;
    static constexpr int MinCountBomb = 8;
    static constexpr int MinCountRainbow = 9;

    using SameMatchCondition::SameMatchCondition;

    // What a group of that size leaves.
    static BoosterType GetBoosterType(int connectedCount);
    // The smallest group that leaves something.
    static int GetMinimumViewMatchEventCount() { return MinCountFly; }
    static board::Entity* MakeLinePiece(board::PlayGameController& controller);

    bool CanMatch(const board::MatchInteraction& interaction) const override;
    board::Entity* MakeEntity(board::PlayGameController& controller,
                              const board::MatchInteraction& interaction) const override;
    int GetHintPriority(const board::MatchInteraction& interaction) const override;
    board::Entity* MakeLineEntity(board::PlayGameController& controller) const override {
        return MakeLinePiece(controller);
    }
};

// A tap fires a colourless special piece, unless something holds it down.
class CustomNoColorMatchCondition final : public board::NoColorMatchCondition {
public:
    using NoColorMatchCondition::NoColorMatchCondition;

    bool CanMatch(const board::MatchInteraction& interaction) const override;
};

}  // namespace game
