#include "board/model/controller/end_game_states.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

namespace board {

void FailGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    controller.OnGameEnd(false, std::holds_alternative<ForcedEnd>(param));
}

void SuccessGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    controller.OnGameEnd(true, std::holds_alternative<ForcedEnd>(param));
}

void ShowComboGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    IPlayGameView* const view = controller.View();
    engine::Task<> shown = view ? view->OnShowCombo(std::get<ShowComboParam>(param).combo) : engine::Task<>();
    controller.Start(Then(std::move(shown), [&controller] { controller.PopState(); }));
}

}  // namespace board
