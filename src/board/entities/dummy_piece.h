#pragma once

#include "board/model/grid/piece.h"

namespace board {

// Falls in place of cubes while a move is tried out, so that the move earns nothing by luck: it never matches
// and counts for no mission.
class DummyPiece final : public Piece<ZeroParameter>, public IColor {
public:
    DummyPiece() : Piece(EntityIndex::DUMMY) {
        SetTraits(Trait::Color);
        Answer(Rule::PreventSpread, true);
    }

    ColorIndex Color() const override { return color; }
    void SetColor(ColorIndex newColor) override { color = newColor; }
    IColor* AsColor() override { return this; }

    bool IsValidMission(const Tile*, const Entity*) const override { return false; }
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        if (MatchState() != MatchState::READY) return HitResult::NONE;
        return {.Changed = true, .Destroyed = true, .PreventHit = false};
    }

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<DummyPiece>(*this); }

private:
    ColorIndex color = ColorIndex::RANDOM;
};

}  // namespace board
