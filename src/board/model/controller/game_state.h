#pragma once

#include "board/model/rules/interaction.h"

#include <cstdint>
#include <span>
#include <variant>

namespace board {

class Ability;
class BoardCopy;
class Entity;
class PlayGameController;
class Tile;

enum class GameStateIndex : int32_t {
    NONE = 0,
    READY = 1,
    PLAY = 2,
    AFTER_PLAY = 3,
    FAIL = 4,
    SUCCESS = 5,
    BONUS = 6,
    SHOW_COMBO = 7,
    DROP = 8,
};
inline constexpr int gameStateCount = 9;

const char* Name(GameStateIndex index);

// What a state hands to the one that it pushes or returns to.

// PLAY begins with the next frame.
struct WaitUpdate {};
// PLAY has ended. `stateChanged`: something was executed or dropped; `combo`: frames with an interaction.
struct PlayGameStateResult {
    bool stateChanged = false;
    int combo = 0;
};
// The steps follow no move: counters of turns stand still.
struct AfterPlayParam {
    bool timePaused = false;
};
struct ShowComboParam {
    int combo = 0;
};
// The game ended before its moves did.
struct ForcedEnd {};

using StateParam = std::variant<std::monostate, Interactions, WaitUpdate, PlayGameStateResult, AfterPlayParam,
                                ShowComboParam, ForcedEnd>;

// One state of a play. The controller keeps them on a stack; the top one gets the frames and the taps. Each
// controller has states of its own, made by the game's initializer, and uses them again for every turn.
//
// Pushing a state may run a whole play before the call returns, and pop it again. Set what OnRestoreState
// reads before you push.
class GameState {
public:
    explicit GameState(GameStateIndex index) : index(index) {}
    GameState(const GameState&) = delete;
    GameState& operator=(const GameState&) = delete;
    virtual ~GameState() = default;

    GameStateIndex Index() const { return index; }

    // It was pushed; the state above it was popped; it was popped itself.
    virtual void OnEnterState(PlayGameController& controller, StateParam param) = 0;
    virtual void OnRestoreState(PlayGameController&, GameStateIndex /*previousStateIndex*/, StateParam) {}
    virtual void OnLeaveState(PlayGameController&) {}
    virtual void HandleUserInput(PlayGameController&, std::span<Tile* const>) {}
    // The board was loaded or has changed its shape.
    virtual void InitializeAfterLoad(PlayGameController&) {}
    virtual void Update(PlayGameController&) {}
    virtual void UseAbility(PlayGameController&, Ability&, std::span<Tile* const>) {}
    // Every state hears of these, on the stack or not.
    virtual void OnDestroyEntity(Tile&, Entity&) {}
    virtual void OnHitEntity(Entity&) {}
    virtual void OnCreateEntity(Entity&) {}
    // The stack is cleared: stop what goes on.
    virtual void Dispose() {}
    // For a copy of the controller: take over what the same state of the other remembers and how far it has
    // got, but nothing that it waits for.
    virtual void TakeOver(const GameState&) {}
    // After that: the tiles and entities that it took over are still the other board's.
    virtual void MoveToCopy(BoardCopy&) {}
    // For a copy on which a move is tried out: from now on it leaves out what is no merit of the move.
    virtual void PrepareSimulation() {}

private:
    GameStateIndex index;
};

}  // namespace board
