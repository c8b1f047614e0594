#pragma once

#include "board/model/controller/game_state.h"
#include "engine/core/tasks/task.h"

namespace board {

// Waits for a tap or an ability, and decides the turn whenever a state above it returns: success, failure or
// a new turn. The bottom of the stack.
class ReadyGameState : public GameState {
public:
    ReadyGameState() : GameState(GameStateIndex::READY) {}

    void OnEnterState(PlayGameController& controller, StateParam param) override;
    void OnRestoreState(PlayGameController& controller, GameStateIndex previousStateIndex,
                        StateParam param) override;
    void HandleUserInput(PlayGameController& controller, std::span<Tile* const> tiles) override;
    void UseAbility(PlayGameController& controller, Ability& ability, std::span<Tile* const> tiles) override;
    void TakeOver(const GameState& other) override;

    // A tap is being turned into interactions; further taps are ignored.
    bool OnSwapOfMerge() const { return onSwapOfMerge; }

protected:
    virtual void Initialize(PlayGameController& controller);
    virtual void ShowCombo(PlayGameController& controller, int combo);
    virtual engine::Task<> Interact(PlayGameController& controller, std::vector<Tile*> tiles);
    static void SendStartNewTurn(PlayGameController& controller);

    void SetOnSwapOfMerge(bool isOn) { onSwapOfMerge = isOn; }

private:
    void DecideTurn(PlayGameController& controller);

    bool useAbility = false;
    bool onSwapOfMerge = false;
    int lastCombo = 0;
};

}  // namespace board
