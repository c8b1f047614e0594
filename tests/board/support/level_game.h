#pragma once

#include "board/level/model/score_variable_manager.h"
#include "board/level/verify/level_verify.h"
#include "board/model/grid/piece.h"
#include "support/plain_game.h"

namespace board {

// An entity that only carries what a level says about it.
template <typename T>
class CarriedPiece final : public Piece<T> {
public:
    explicit CarriedPiece(EntityIndex index, T parameter = {}) : Piece<T>(index, std::move(parameter)) {}

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<CarriedPiece>(*this); }
};

// The plain game with what a level of cubes and special pieces can hold: the special pieces, all missions,
// the settings and the checks.
class LevelGame : public PlainGame {
public:
    LevelGame();

    // The tables that ship with the game, in place of round numbers.
    void LoadScores();

    const std::vector<ILevelVerify*>& Verifiers() const override { return verifiers; }

    ScoreVariableManager scoreVariables;
    std::vector<ILevelVerify*> verifiers;
};

}  // namespace board
