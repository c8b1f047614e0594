#pragma once

#include "board/model/controller/after_play_game_state.h"

#include <stdexcept>
#include <typeinfo>

namespace game {

// The steps between two turns. They begin when no effect holds the input lock any more; a tap waits for the
// next turn.
class CustomAfterPlayGameState final : public board::AfterPlayGameState {
public:
    using AfterPlayGameState::AfterPlayGameState;
    static CustomAfterPlayGameState& Of(board::PlayGameController& controller);

    // The one of that class.
    template <typename T>
    T& Step() const {
        for (const auto& owner : Steps()) {
            board::AfterMatchStep& step = *owner;
            if (typeid(step) == typeid(T)) return static_cast<T&>(step);
        }
        throw std::logic_error("the game has no such step");
    }

    void OnEnterState(board::PlayGameController& controller, board::StateParam param) override;
    void Update(board::PlayGameController& controller) override;
    void HandleUserInput(board::PlayGameController& controller, std::span<board::Tile* const> tiles) override;
    void Dispose() override;
    void TakeOver(const board::GameState& other) override;

private:
    std::optional<board::AfterPlayParam> waitingToBegin;
};

}  // namespace game
