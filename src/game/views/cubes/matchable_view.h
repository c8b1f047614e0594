#pragma once

#include "engine/core/tasks/task.h"

namespace board {
class EntityView;
class PlayGameView;
class Tile;
}  // namespace board

namespace game {

// The slide of a cube into the tapped tile, where a large group becomes one piece.
class MatchableView {
public:
    // How long it takes: in milliseconds, and in seconds.
    static int GetDelay();
    static double GetDelaySecond() { return GetDelay() * 0.001; }

    // It slides, or has slid.
    bool Matched() const { return matched; }
    void Reset() { matched = false; }
    // Once until the next Reset.
    void OnMatch(board::EntityView& view, const board::PlayGameView& playView, const board::Tile& start,
                 const board::Tile& end);
    // Ends when the view may go: it has arrived, or has shrunk away where it stood.
    engine::Task<> OnHit(board::EntityView& view) const;

private:
    static void MoveByTween(board::EntityView& view, const board::PlayGameView& playView,
                            const board::Tile& start, const board::Tile& end);

    bool matched = false;
};

}  // namespace game
