#pragma once

#include "board/entities/colored.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

namespace board {

// Joins the cubes of its colour and breaks like them, without being one.
class MatchablePiece : public Colored<Piece<ColorParameter>> {
public:
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        return MatchState() == MatchState::READY ? HitResult{.Changed = true, .Destroyed = true}
                                                 : HitResult::NONE;
    }

protected:
    MatchablePiece(EntityIndex index, ColorIndex color) : Colored(index, ColorParameter(color)) {
        Answer(Rule::CanMatch, true);
        Answer(Rule::PreventSendSplashHit, false);
    }
};

}  // namespace board
