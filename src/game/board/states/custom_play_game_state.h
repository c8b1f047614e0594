#pragma once

#include "board/entities/after_match_step.h"
#include "board/model/controller/play_game_state.h"

#include <memory>
#include <vector>

namespace game {

// The board moves. Taps act at once meanwhile. After each move steps of its own run beside the falling
// pieces: each waits for the moment at which it can act, and the turn does not end before it has.
class CustomPlayGameState final : public board::SameMatchPlayGameState {
public:
    explicit CustomPlayGameState(std::vector<std::unique_ptr<board::AfterMatchStep>> steps)
        : steps(std::move(steps)) {}

    void HandleUserInput(board::PlayGameController& controller, std::span<board::Tile* const> tiles) override;
    void UseAbility(board::PlayGameController& controller, board::Ability& ability,
                    std::span<board::Tile* const> tiles) override;
    void Update(board::PlayGameController& controller) override;
    void OnDestroyEntity(board::Tile& tile, board::Entity& entity) override;
    void TakeOver(const board::GameState& other) override;
    void MoveToCopy(board::BoardCopy& copy) override;

protected:
    void ValidateEntities(board::PlayGameController& controller) override;
    bool IsBoardStable(board::PlayGameController& controller) override;
    void OnNotFoundStraightDrop(board::Tile& tile) override;
    void ExecuteInteractionInfos(board::PlayGameController& controller,
                                 board::Interactions interactions) override;

private:
    bool IsAtRest(board::PlayGameController& controller);
    engine::Task<> ActivateStep(board::PlayGameController& controller);

    std::vector<std::unique_ptr<board::AfterMatchStep>> steps;
    int stepRuns = 0;  // that have not ended
    int lastMove = 0;  // of the play when the steps last ran
};

}  // namespace game
