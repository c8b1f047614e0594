#pragma once

#include "board/entities/matchable_piece.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// Matches like a cube, and loses the level when its count of turns has run out.
class TimeBombPiece : public EntityKind<TimeBombPiece, MatchablePiece<TimeBombParameter>>, public ITimeBomb {
public:
    TimeBombPiece(ColorIndex color, int timeCount);

    int TimeCount() const override { return parameter ? parameter->timeCount : 0; }
    void SetTimeCount(int count) override {
        (parameter ? *parameter : parameter.emplace()).timeCount = count;
    }
    ITimeBomb* AsTimeBomb() override { return this; }
    // A new one sits out the first countdown.
    bool Created() const { return created; }
    void SetCreated(bool isNew) { created = isNew; }

    // Takes the count that the level sets for new ones, when it sets one.
    void OnCreateInGame(PlayGameController& controller) override;

    std::string GetTooltipComment() const override { return "- T + Wheel : Edit TimeCount"; }
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

private:
    bool created = true;
};

}  // namespace board
