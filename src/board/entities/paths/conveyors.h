#pragma once

#include "board/entities/paths/path_entity.h"

#include <array>

namespace board {

// One tile of a belt. ConveyorStep moves what rides it.
template <typename T>
class Conveyor : public PathEntity<T, IConveyor> {
public:
    IConveyor* AsConveyor() override { return this; }

    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override {
        if (keyCode == 'n') this->SetTargetIndex(controller, tile, scrollAmount);
        if (keyCode == 'c') this->RotateConveyorDirection(controller, tile, scrollAmount);
        return keyCode == 'n' || keyCode == 'c';
    }
    std::string GetTooltipComment() const override {
        return "- C + Wheel : Edit Direction\nN + Wheel : Edit Index";
    }

protected:
    Conveyor(EntityIndex index, PathType type, Direction input, Direction output)
        : PathEntity<T, IConveyor>(index, Layer::CONVEYOR, type, input, output) {
        this->Answer({Rule::CanDestroy, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit}, false);
        this->Answer(Rule::PreventSpread, true);
    }
};

// Is laid along a drag.
class NormalConveyor : public EntityKind<NormalConveyor, Conveyor<ConveyorParameter>> {
public:
    NormalConveyor(PathType type, Direction input, Direction output, int targetIndex);

    int TargetIndex() const override { return parameter ? parameter->targetIndex : 0; }
    void SetTargetIndex(GameController& controller, Tile& tile, int scrollAmount) override;
    // Turns an end of a belt, and joins it to the end of another that it then faces.
    void RotateConveyorDirection(GameController& controller, Tile& tile, int scrollAmount) override;

    void Apply(GameController& controller, Tile* tile) override;
    void DragFinished(GameController& controller, std::span<Tile* const> tiles) override;
    std::string ToString() const override;

private:
    static void SetConveyorDirection(GameController& controller, std::span<Tile* const> tiles);
    static bool ConcatConveyor(Tile& headTile, Tile& tailTile);
};

// A closed belt on two by two tiles, which is laid and taken away as a whole.
class CircleConveyor : public Conveyor<PathParameter> {
public:
    int TargetIndex() const override { return 0; }
    void SetTargetIndex(GameController&, Tile&, int) override {}
    void RotateConveyorDirection(GameController&, Tile&, int) override {}

    // The tile is the lower left one. Lays nothing where the four don't fit.
    virtual void SetSpinnerConveyor(GameController& controller, Tile& tile) = 0;

    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;

protected:
    using Conveyor::Conveyor;

    // `ring` has the offsets of the four from the tile, in the order in which riders pass them.
    void LayRing(GameController& controller, const Tile& tile, const std::array<Coordinate, 4>& ring) const;
};

class ClockwiseConveyor : public EntityKind<ClockwiseConveyor, CircleConveyor> {
public:
    ClockwiseConveyor(PathType type, Direction input, Direction output)
        : EntityKind(EntityIndex::CLOCKWISE_CONVEYOR, type, input, output) {}

    void SetSpinnerConveyor(GameController& controller, Tile& tile) override {
        LayRing(controller, tile, {{{1, 1}, {1, 0}, {0, 0}, {0, 1}}});
    }
};

class CounterClockwiseConveyor : public EntityKind<CounterClockwiseConveyor, CircleConveyor> {
public:
    CounterClockwiseConveyor(PathType type, Direction input, Direction output)
        : EntityKind(EntityIndex::COUNTER_CLOCKWISE_CONVEYOR, type, input, output) {}

    void SetSpinnerConveyor(GameController& controller, Tile& tile) override {
        LayRing(controller, tile, {{{1, 1}, {0, 1}, {0, 0}, {1, 0}}});
    }
};

}  // namespace board
