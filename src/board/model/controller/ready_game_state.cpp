/*
 * Turns a tap or an ability into interactions for PLAY, and decides what follows when control
 * comes back. A play that counts goes on to AFTER_PLAY; a return from a state other than PLAY
 * leads to DecideTurn. useAbility and lastCombo carry what is known of the play across these
 * pushes, until Initialize clears them.
 */
#include "board/model/controller/ready_game_state.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/rules/single_interactions.h"
#include "engine/core/scope_guards.h"

#include <cassert>

namespace board {

void ReadyGameState::OnEnterState(PlayGameController& controller, StateParam) {
    Initialize(controller);
}

void ReadyGameState::Initialize(PlayGameController& controller) {
    controller.ClearAbilityResistance();
    useAbility = false;
    lastCombo = 0;
}

// The cast needs other to be a ReadyGameState. onSwapOfMerge is not taken over.
void ReadyGameState::TakeOver(const GameState& other) {
    const auto& theirs = static_cast<const ReadyGameState&>(other);
    useAbility = theirs.useAbility;
    lastCombo = theirs.lastCombo;
}

void ReadyGameState::HandleUserInput(PlayGameController& controller, std::span<Tile* const> tiles) {
    // Interact may wait past this call, so it gets its own copy of the tiles.
    controller.Start(Interact(controller, {tiles.begin(), tiles.end()}));
}

engine::Task<> ReadyGameState::Interact(PlayGameController& controller, std::vector<Tile*> tiles) {
    if (onSwapOfMerge) co_return;
    // Given back on failure too: otherwise the board would take no tap any more.
    const engine::RaisedFlag request(onSwapOfMerge);
    std::optional<Interactions> interactions = co_await controller.Interact(tiles);
    if (interactions) controller.PushState(GameStateIndex::PLAY, std::move(*interactions));
}

void ReadyGameState::UseAbility(PlayGameController& controller, Ability& ability,
                                std::span<Tile* const> tiles) {
    // Set before the push, as OnRestoreState reads it and may run within the push.
    useAbility = true;
    Interactions interactions;
    interactions.push_back(AbilityInteraction::Get(controller, ability, tiles));
    controller.PushState(GameStateIndex::PLAY, std::move(interactions));
}

void ReadyGameState::OnRestoreState(PlayGameController& controller, GameStateIndex previousStateIndex,
                                    StateParam param) {
    if (previousStateIndex != GameStateIndex::PLAY) {
        DecideTurn(controller);
        return;
    }
    const auto* const result = std::get_if<PlayGameStateResult>(&param);
    assert(result && "PLAY returns with its result");
    const bool wasAbility = useAbility;
    // A tap that changed nothing ends here, without AFTER_PLAY or a new turn; an ability goes on
    // regardless.
    if (!wasAbility && !result->stateChanged) {
        Initialize(controller);
        return;
    }
    // Steps that end within the push come back here before it returns: everything is set by then.
    Initialize(controller);
    if (wasAbility) {
        controller.PushState(GameStateIndex::AFTER_PLAY, AfterPlayParam{.timePaused = true});
    } else {
        // Set after Initialize, which zeroes it, and before the push, within which DecideTurn may
        // read it. After an ability it stays 0.
        lastCombo = result->combo;
        controller.PushState(GameStateIndex::AFTER_PLAY);
    }
}

void ReadyGameState::DecideTurn(PlayGameController& controller) {
    // Taken before Initialize clears it, so a combo is shown once: with a ShowComboCount of 4, a
    // combo of 5 goes to ShowCombo, and the next decision finds 0 and starts the turn.
    const int combo = lastCombo;
    Initialize(controller);
    // Checked before the moves: a mission completed with the last move is a success.
    if (controller.IsMissionCompleted()) {
        controller.PushState(GameStateIndex::SUCCESS);
    } else if (controller.AllowedMove() <= 0) {
        controller.PushState(GameStateIndex::FAIL);
    } else if (combo < controller.Initializer().ShowComboCount()) {
        SendStartNewTurn(controller);
    } else {
        ShowCombo(controller, combo);
    }
}

void ReadyGameState::ShowCombo(PlayGameController& controller, int combo) {
    // Without a SHOW_COMBO state the new turn starts at once.
    if (controller.State(GameStateIndex::SHOW_COMBO)) {
        controller.PushState(GameStateIndex::SHOW_COMBO, ShowComboParam{combo});
    } else {
        SendStartNewTurn(controller);
    }
}

void ReadyGameState::SendStartNewTurn(PlayGameController& controller) {
    for (IPlayGameStartNewTurnEvent& subscriber :
         controller.SubjectManager().GetSubject<IPlayGameStartNewTurnEvent>()) {
        subscriber.OnStartNewTurn(controller);
    }
}

}  // namespace board
