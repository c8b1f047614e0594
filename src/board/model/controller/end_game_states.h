#pragma once

#include "board/model/controller/game_state.h"

namespace board {

// The play is lost, until the player continues it.
class FailGameState : public GameState {
public:
    FailGameState() : GameState(GameStateIndex::FAIL) {}
    void OnEnterState(PlayGameController& controller, StateParam param) override;
};

class SuccessGameState : public GameState {
public:
    SuccessGameState() : GameState(GameStateIndex::SUCCESS) {}
    void OnEnterState(PlayGameController& controller, StateParam param) override;
};

// Shows a combo count, then returns.
class ShowComboGameState : public GameState {
public:
    ShowComboGameState() : GameState(GameStateIndex::SHOW_COMBO) {}
    void OnEnterState(PlayGameController& controller, StateParam param) override;
    void Update(PlayGameController& controller) override;
    void Dispose() override { showing = {}; }

private:
    engine::Task<> showing;
};

}  // namespace board
