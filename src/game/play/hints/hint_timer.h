#pragma once

#include "board/model/controller/play_game_controller.h"
#include "engine/core/frame_loop.h"

namespace board {
class PlayGameView;
}

namespace game {

// Counts the time for which the board waits for the player, and then shows him one kind of hint. What it
// shows ends with it, so it goes before the play that it was told of.
class IHintTimer {
public:
    virtual ~IHintTimer() = default;

    // When a level starts.
    virtual void Initialize() { Reset(); }
    // The player has done something.
    virtual void Reset() = 0;
    // Once a frame.
    virtual void UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) = 0;

protected:
    // Counts this frame if the board waits in it. True when more than that many seconds have come together.
    bool HasWaited(const board::PlayGameController& controller, double seconds) {
        if (controller.GetCurrentStateIndex() != board::GameStateIndex::READY) return false;
        elapsedTime += engine::FrameLoop::Current().DeltaTime();
        return elapsedTime > seconds;
    }

    double elapsedTime = 0;
};

}  // namespace game
