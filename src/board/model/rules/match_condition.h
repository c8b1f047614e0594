#pragma once

#include "board/model/grid/color_index.h"

#include <vector>

namespace board {

class Entity;
class MatchInteraction;
class PlayGameController;
class Tile;

// Decides whether a match counts, which tiles it takes, what it leaves behind and how it ranks as a hint. The
// game lists its rules; the first that accepts a match is used. Rules belong to the initializer and keep no
// state of a play.
class MatchCondition {
public:
    virtual ~MatchCondition() = default;

    virtual bool CanMatch(MatchInteraction& interaction) const = 0;
    // Without the selected tile.
    virtual void GetMatchedTiles(MatchInteraction& interaction, std::vector<Tile*>& matched) const = 0;
    // What the match leaves on the selected tile, or none.
    virtual Entity* MakeEntity(PlayGameController& controller, MatchInteraction& interaction) const = 0;
    virtual int GetHintPriority() const = 0;
    // Single touches rank like the first rule that answers true.
    virtual bool IsNoColorMatch() const { return false; }

    // What it makes takes the colour of the matched piece.
    bool HasColor() const { return hasColor; }
    static ColorIndex GetColor(const MatchInteraction& interaction, bool hasColor);

protected:
    explicit MatchCondition(bool hasColor) : hasColor(hasColor) {}

private:
    bool hasColor;
};

// Accepts a tap on a colourless special piece, as a match of that piece alone.
class NoColorMatchCondition : public MatchCondition {
public:
    explicit NoColorMatchCondition(int priority) : MatchCondition(false), hintPriority(priority) {}

    bool CanMatch(MatchInteraction& interaction) const override;
    void GetMatchedTiles(MatchInteraction&, std::vector<Tile*>& matched) const override { matched.clear(); }
    Entity* MakeEntity(PlayGameController&, MatchInteraction&) const override { return nullptr; }
    int GetHintPriority() const override { return hintPriority; }
    bool IsNoColorMatch() const override { return true; }

private:
    int hintPriority;
};

}  // namespace board
