#pragma once

#include "board/model/controller/play_game_state.h"

#include <map>

namespace board {

// PLAY for games of swaps. When all straight drops of a pass are done, a hole that nothing can reach from
// above is filled from beside the tile above it, so that pieces flow around blockers.
class Match3PlayGameState : public PlayGameState {
public:
    using PlayGameState::PlayGameState;

protected:
    void FindMatch(PlayGameController& controller) override;
    void FindDroppableTiles(PlayGameController& controller) override;
    bool HasDroppable() const override { return PlayGameState::HasDroppable() || !sideDropList.empty(); }
    void CheckDrop(PlayGameController& controller) override;
    void OnNotFoundStraightDrop(Tile& tile) override;

    virtual void CheckSideDrop(PlayGameController& controller);
    virtual std::vector<Tile*> FindDroppableTileFromSide(PlayGameController& controller, const Tile& tile);

private:
    // By the pass of their last side drop, and equal ones as they came. Empty between passes.
    std::multimap<int, Tile*> sideDropList;
};

}  // namespace board
