#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/piece.h"

namespace board {

// Matches like a cube, and loses the level when its count of turns has run out.
class TimeBombPiece : public Piece<TimeBombParameter>, public IColor, public ITimeBomb {
public:
    TimeBombPiece(ColorIndex color, int timeCount);
    static TimeBombPiece* From(Entity& entity) {
        return entity.Has(Trait::TimeBombPiece) ? static_cast<TimeBombPiece*>(&entity) : nullptr;
    }

    ColorIndex Color() const override { return parameter ? parameter->color : ColorIndex::RANDOM; }
    void SetColor(ColorIndex color) override { (parameter ? *parameter : parameter.emplace()).color = color; }
    ColorIndex GetColor() const override { return Color(); }
    IColor* AsColor() override { return this; }

    int TimeCount() const override { return parameter ? parameter->timeCount : 0; }
    void SetTimeCount(int count) override {
        (parameter ? *parameter : parameter.emplace()).timeCount = count;
    }
    ITimeBomb* AsTimeBomb() override { return this; }
    // A new one sits out the first countdown.
    bool Created() const { return created; }
    void SetCreated(bool isNew) { created = isNew; }

    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override;
    // Takes the count that the level sets for new ones, when it sets one.
    void OnCreateInGame(PlayGameController& controller) override;

    std::string GetTooltipComment() const override { return "- T + Wheel : Edit TimeCount"; }
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<TimeBombPiece>(*this); }

private:
    bool created = true;
};

}  // namespace board
