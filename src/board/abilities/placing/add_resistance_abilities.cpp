#include "board/abilities/placing/add_resistance_abilities.h"

#include "board/model/controller/play_game_controller.h"

#include <cstdlib>

namespace board {
namespace {

Coordinate StepTowards(Coordinate offset) {
    const auto sign = [](int value) { return (value > 0) - (value < 0); };
    return {sign(offset.Column), sign(offset.Row)};
}

Coordinate Times(Coordinate step, int count) {
    return {step.Column * count, step.Row * count};
}

}  // namespace

AddResistanceOnTileAbility::AddResistanceOnTileAbility(const Ability* hitAbility, const Tile& currentTile)
    : hitAbility(hitAbility), current{currentTile.X(), currentTile.Y()}, origin(current) {
    if (const Tile* const start = hitAbility ? hitAbility->TileOnActivated() : nullptr) {
        origin = {start->X(), start->Y()};
    }
}

engine::Task<> AddResistanceOnTileAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    if (current != origin) AddResistance(controller, current - origin);
    return {};
}

bool AddResistanceOnTileAbility::Shield(const PlayGameController& controller, Coordinate offset) const {
    const Coordinate place = current + offset;
    Tile* const tile = controller.GetTile(place.Column, place.Row);
    if (tile) tile->AddResistanceFromAbility(hitAbility);
    return tile != nullptr;
}

void AddResistanceOnTileAbility::AddResistance(const PlayGameController& controller, Coordinate away) const {
    const auto shieldRay = [&](Coordinate step) {
        Coordinate offset = step;
        while (Shield(controller, offset))
            offset = offset + step;
    };
    const Coordinate step = StepTowards(away);
    if (away.Column != 0) shieldRay({step.Column, 0});
    if (away.Row != 0) shieldRay({0, step.Row});
    if (std::abs(away.Column) == std::abs(away.Row)) shieldRay(step);
}

void AddWideResistanceOnTileAbility::AddResistance(const PlayGameController& controller,
                                                   Coordinate away) const {
    const Coordinate step = StepTowards(away);
    const bool isDiagonal = step.Column != 0 && step.Row != 0;
    // Where the wedge widens to from its middle.
    const Coordinate oneSide = isDiagonal ? Coordinate{step.Column, 0} : Coordinate{step.Row, step.Column};
    const Coordinate otherSide = isDiagonal ? Coordinate{0, step.Row} : Times(oneSide, -1);
    if (isDiagonal) {
        Shield(controller, oneSide);
        Shield(controller, otherSide);
    }
    for (int distance = 1; Shield(controller, Times(step, distance)); ++distance) {
        for (int width = 1; width <= distance; ++width) {
            Shield(controller, Times(step, distance) + Times(oneSide, width));
            Shield(controller, Times(step, distance) + Times(otherSide, width));
        }
    }
}

}  // namespace board
