#pragma once

#include "board/model/controller/after_play_game_state.h"

namespace game {

// The steps between two turns. They begin when no effect holds the input lock any more; a tap waits for the
// next turn.
class CustomAfterPlayGameState final : public board::AfterPlayGameState {
public:
    using AfterPlayGameState::AfterPlayGameState;

    void OnEnterState(board::PlayGameController& controller, board::StateParam param) override;
    void Update(board::PlayGameController& controller) override;
    void HandleUserInput(board::PlayGameController& controller, std::span<board::Tile* const> tiles) override;
    void Dispose() override;
    void TakeOver(const board::GameState& other) override;

private:
    std::optional<board::AfterPlayParam> waitingToBegin;
};

}  // namespace game
