#pragma once

#include "board/model/grid/color_index.h"
#include "board/model/grid/direction.h"

#include <optional>
#include <span>
#include <vector>

namespace board {

class Entity;
class MatchInteraction;
class NoColorMatchCondition;
class PlayGameController;
class Tile;
struct BoardArea;
struct ShuffleHistory;

// Decides whether a match counts, which tiles it takes, what it leaves behind and how it ranks as a hint. The
// game lists its rules; the first that accepts a match is used. Rules belong to the initializer and keep no
// state of a play: what they need to know about a match, they read from it.
class MatchCondition {
public:
    // The placements of tiles that make the rule's shape, as offsets from a target tile.
    using Mask = std::vector<Coordinate>;
    using ConditionPattern = std::vector<Mask>;

    virtual ~MatchCondition() = default;

    virtual bool CanMatch(const MatchInteraction& interaction) const = 0;
    // Adds the tiles that go with the selected tile, without it.
    virtual void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const = 0;
    // What the match leaves on the selected tile, or none.
    virtual Entity* MakeEntity(PlayGameController& controller, const MatchInteraction& interaction) const = 0;
    // A hint prefers the match with the highest sum of this and its number of matched tiles.
    virtual int GetHintPriority(const MatchInteraction& interaction) const = 0;
    virtual const NoColorMatchCondition* AsNoColorMatch() const { return nullptr; }

    // What it makes takes the colour of the matched piece.
    bool HasColor() const { return hasColor; }
    // For what a rule makes: NO_COLOR, or that of the selected piece.
    static ColorIndex GetColor(const MatchInteraction& interaction, bool hasColor);
    static Coordinate ToCoord(int index, int width) { return {index % width, index / width}; }
    static int ToIndex(int x, int y, int width) { return x + y * width; }

    // Finds the first placement of the rule's shape around the target tile that a shuffle could turn into a
    // match: every tile of it can match and took part in the shuffle. Gives the indices of its tiles; none
    // when there is no such placement.
    std::vector<int> CanInjectPattern(const PlayGameController& controller,
                                      const std::optional<BoardArea>& boardArea, int targetIndex,
                                      std::span<const ShuffleHistory> shuffleHistories) const;

protected:
    explicit MatchCondition(bool hasColor, ConditionPattern pattern = {})
        : hasColor(hasColor), pattern(std::move(pattern)) {}

private:
    bool hasColor;
    ConditionPattern pattern;
};

// Accepts a tap on a colourless special piece, as a match of that piece alone.
class NoColorMatchCondition : public MatchCondition {
public:
    explicit NoColorMatchCondition(int priority) : MatchCondition(false), hintPriority(priority) {}

    // Also ranks the special pieces that fire on a single touch.
    int HintPriority() const { return hintPriority; }

    bool CanMatch(const MatchInteraction& interaction) const override;
    void GetMatchedTiles(const MatchInteraction&, std::vector<Tile*>&) const override {}
    Entity* MakeEntity(PlayGameController&, const MatchInteraction&) const override { return nullptr; }
    int GetHintPriority(const MatchInteraction&) const override { return hintPriority; }
    const NoColorMatchCondition* AsNoColorMatch() const override { return this; }

private:
    int hintPriority;
};

}  // namespace board
