#pragma once

#include "board/entities/colored.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

namespace board {

// A piece that matches with the cubes of its colour, and that any hit breaks.
template <typename T>
class MatchingPiece : public Colored<Piece<T>> {
public:
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        if (this->MatchState() != board::MatchState::READY) return HitResult::NONE;
        return {.Changed = true, .Destroyed = true, .PreventHit = false};
    }

protected:
    MatchingPiece(EntityIndex index, ColorIndex color) : Colored<Piece<T>>(index) {
        this->parameter->color = color;
        this->Answer(Rule::CanMatch, true);
        this->Answer(Rule::PreventSendSplashHit, false);
    }
};

}  // namespace board
