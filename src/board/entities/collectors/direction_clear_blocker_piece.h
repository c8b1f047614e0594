#pragma once

#include "board/entities/collectors/color_collector.h"
#include "board/entities/collectors/rect_turn.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// No hit harms it. When it has collected enough, it clears the line from its origin in its direction.
class DirectionClearBlockerPiece
    : public EntityKind<DirectionClearBlockerPiece, ColorCollector<DirectionClearParameter>> {
public:
    using Turn = RectTurn;

    DirectionClearBlockerPiece(int durability, ColorIndex color, board::Direction direction, int width,
                               int height);

    board::Direction Direction() const { return parameter ? parameter->direction : board::Direction::UP; }
    void SetDirection(board::Direction direction) { Record().direction = direction; }
    // What it began the play with, for display.
    int MaxDurability() const { return maxDurability; }
    void SetMaxDurability(int durability) { maxDurability = durability; }

    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
    void OnBeforeDestroy(PlayGameController& controller) override;

    // Turns its rectangle with its direction, by as few quarters as find room. False when none does. Throws
    // std::out_of_range when it points along no row or column.
    bool TryRotate(GameController& controller, Turn turn);
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;
    std::string GetTooltipComment() const override {
        return "- O + Wheel : Edit Order\n- R + Wheel : Edit Direction\n- D + Wheel : Edit Durability";
    }

protected:
    TileLock::Kind LastFlightLock() const override { return TileLock::Kind::Full; }

private:
    void SetTargetDirection(GameController& controller, int scrollAmount);

    int maxDurability = 0;
};

}  // namespace board
