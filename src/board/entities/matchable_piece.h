/*
 * Gives coloured pieces that are not cubes a shared base that can match and that breaks in a
 * single hit once its match state is READY.
 */
#pragma once

#include "board/entities/colored.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

namespace board {

// Joins the cubes of its colour and breaks like them, without being one.
template <typename T = ColorParameter>
class MatchablePiece : public Colored<Piece<T>> {
public:
    // The hit type and the ability play no part: in a state other than READY the hit changes
    // nothing.
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        return this->MatchState() == board::MatchState::READY ? HitResult{.Changed = true, .Destroyed = true}
                                                              : HitResult::NONE;
    }

protected:
    MatchablePiece(EntityIndex index, ColorIndex color) : Colored<Piece<T>>(index) {
        this->parameter->color = color;
        this->Answer(Rule::CanMatch, true);
        this->Answer(Rule::PreventSendSplashHit, false);
    }
};

}  // namespace board
