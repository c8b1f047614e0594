/*
 * Reports a won or lost play to the controller, noting whether the end was forced, and keeps the
 * combo state open until the view's task is done.
 */
#include "board/model/controller/end_game_states.h"

#include "board/model/controller/play_game_controller.h"

namespace board {

void FailGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    controller.OnGameEnd(false, std::holds_alternative<ForcedEnd>(param));
}

void SuccessGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    controller.OnGameEnd(true, std::holds_alternative<ForcedEnd>(param));
}

void ShowComboGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    if (IPlayGameView* const view = controller.View())
        showing = view->OnShowCombo(std::get<ShowComboParam>(param).combo);
    // Checked at once, so that a showing that is already done does not hold the turn until the
    // next Update.
    Update(controller);
}

void ShowComboGameState::Update(PlayGameController& controller) {
    if (!showing.IsDone()) return;
    // A failure is logged, and the turn goes on.
    controller.Start(std::move(showing));
    controller.PopState();
}

}  // namespace board
