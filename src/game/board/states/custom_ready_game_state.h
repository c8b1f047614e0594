#pragma once

#include "board/model/controller/ready_game_state.h"

namespace game {

// Waits for a tap, and takes none while an effect holds the input lock.
class CustomReadyGameState final : public board::ReadyGameState {
public:
    // A tap between two turns is played as soon as the next turn begins. The last one counts.
    void HoldTap(board::Tile& tile) { heldTap = &tile; }

    void OnEnterState(board::PlayGameController& controller, board::StateParam param) override;
    void OnRestoreState(board::PlayGameController& controller, board::GameStateIndex previousStateIndex,
                        board::StateParam param) override;
    void HandleUserInput(board::PlayGameController& controller, std::span<board::Tile* const> tiles) override;
    void Dispose() override { heldTap = nullptr; }

private:
    board::Tile* heldTap = nullptr;
};

}  // namespace game
