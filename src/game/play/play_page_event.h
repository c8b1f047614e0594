#pragma once

#include "foundation/core/subject_manager.h"
#include "game/board/progress/game_end_result.h"

namespace board {
class Ability;
class PlayGameController;
class Tile;
}  // namespace board

namespace game {

// What the play page publishes on its Subject.
class IPlayPageEvent : public foundation::SubjectEvent<IPlayPageEvent> {
public:
    // These two come only while the solver plays.
    virtual void OnStartGame(int /*levelIndex*/) {}
    virtual void OnEndGame(GameEndReason, board::PlayGameController&) {}
    // Of every play, before its board starts.
    virtual void OnLevelLoaded(board::PlayGameController&) {}
    virtual void OnMoveSpent() {}
    virtual void OnBoardShuffled() {}
    // The player has aimed it, and it has not struck yet.
    virtual void OnUseBooster(board::Tile&, const board::Ability&) {}
};

}  // namespace game
