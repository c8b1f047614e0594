#pragma once

#include "board/model/controller/play_game_controller.h"

namespace board {

// Plays a controller without a screen, as fast as it goes. Give the controller an InstantView; without any
// view some rules do less than the real game.
class HeadlessPlay {
public:
    explicit HeadlessPlay(PlayGameController& controller) : controller(controller) {}

    // Starts the game and lets the first steps run.
    bool Start();
    // Taps a tile and plays on until the board waits for the next tap. False when the tap was refused.
    bool Tap(Tile& tile);
    // Frames until the board waits for the player or the game has ended. False when it does neither for so
    // long that something must hold it.
    bool Settle();
    // One frame.
    void Advance();
    // Waits for the player, or has ended.
    bool IsAtRest() const;

    bool HasEnded() const { return HasWon() || HasLost(); }
    bool HasWon() const { return controller.GetCurrentStateIndex() == GameStateIndex::SUCCESS; }
    bool HasLost() const { return controller.GetCurrentStateIndex() == GameStateIndex::FAIL; }

private:
    PlayGameController& controller;
};

// Stands for everything on the board that a player could tell apart, moves, score and the state of the random
// source included: two plays are the same as long as it is.
uint64_t Checksum(const PlayGameController& controller);

}  // namespace board
