#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/match_condition.h"

namespace board {

namespace SameMatchTraverseUtility {

// The colour by which the tile's piece joins a group, or NONE when it joins none.
inline ColorIndex GetGroupColor(const Tile& tile) {
    const Entity* const piece = tile.Piece();
    if (!piece || piece->IsMoving() || !tile.Visible() || !piece->Answers(Rule::CanMatch) ||
        tile.Entities().Any(Rule::PreventMatch)) {
        return ColorIndex::NONE;
    }
    const ColorIndex color = piece->GetColor();
    return color == ColorIndex::NO_COLOR ? ColorIndex::NONE : color;
}

// Adds the tile and everything of its colour that it reaches through orthogonal neighbours.
void TraverseColorConnectedTilesRecursive(Tile& pivotTile, TileSet& colorConnected);
// Finds all colour groups anew and has the view redraw the pieces.
void RefreshColorGroups(PlayGameController& controller);

}  // namespace SameMatchTraverseUtility

// A colour group of two or more matches. Its size is the number of matched tiles and one.
class SameMatchCondition : public MatchCondition {
public:
    explicit SameMatchCondition(bool hasColor) : MatchCondition(hasColor) {}

    bool CanMatch(const MatchInteraction& interaction) const override;
    void GetMatchedTiles(const MatchInteraction& interaction, std::vector<Tile*>& matched) const override;
    Entity* MakeEntity(PlayGameController&, const MatchInteraction&) const override { return nullptr; }
    int GetHintPriority(const MatchInteraction&) const override { return 0; }
    // For the rules of games whose groups leave one.
    virtual Entity* MakeLineEntity(PlayGameController& controller) const;
};

// Keeps the colour groups current between two turns.
class CheckColorConnectedStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    bool OnlyLooks() const override { return true; }
};

}  // namespace board
