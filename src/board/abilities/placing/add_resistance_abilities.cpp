/*
 * Makes the tiles behind a blocker resist the ability that hit it. The constructor notes the
 * blocker's place and where the ability fired from, Run passes the difference to AddResistance,
 * and that picks the directions. The plain ability shields straight rays, the wide one a single
 * widening wedge, and both reach tiles through Shield, whose false result ends them at the edge of
 * the board.
 */
#include "board/abilities/placing/add_resistance_abilities.h"

#include "board/model/controller/play_game_controller.h"

#include <cstdlib>

namespace board {
namespace {

// Keeps only the direction of each part: (-3, 2) gives (-1, 1).
Coordinate StepTowards(Coordinate offset) {
    const auto sign = [](int value) { return (value > 0) - (value < 0); };
    return {sign(offset.Column), sign(offset.Row)};
}

Coordinate Times(Coordinate step, int count) {
    return {step.Column * count, step.Row * count};
}

}  // namespace

// The origin starts out equal to the blocker's place, so without a firing tile the two stay equal
// and Run does nothing. The tile is read here, once, so Run needs only the stored places.
AddResistanceOnTileAbility::AddResistanceOnTileAbility(const Ability* hitAbility, const Tile& currentTile)
    : hitAbility(hitAbility), current{currentTile.X(), currentTile.Y()}, origin(current) {
    if (const Tile* const start = hitAbility ? hitAbility->TileOnActivated() : nullptr) {
        origin = {start->X(), start->Y()};
    }
}

engine::Task<> AddResistanceOnTileAbility::Run(PlayGameController& controller, std::span<Tile* const>) {
    // The test also guards the loops: with equal places the step would be (0, 0), and a ray or
    // wedge would stay on the blocker's own tile forever.
    if (current != origin) AddResistance(controller, current - origin);
    return {};
}

bool AddResistanceOnTileAbility::Shield(const PlayGameController& controller, Coordinate offset) const {
    const Coordinate place = current + offset;
    Tile* const tile = controller.GetTile(place.Column, place.Row);
    if (tile) tile->AddResistanceFromAbility(hitAbility);
    return tile != nullptr;
}

// The directions add up. From (2, 0) comes one ray along the row, from (2, 1) one along the row
// and one along the column, and from (2, 2) both of these and the diagonal.
void AddResistanceOnTileAbility::AddResistance(const PlayGameController& controller, Coordinate away) const {
    const Coordinate step = StepTowards(away);
    if (away.Column != 0) AddResistanceHorizontal(controller, step.Column);
    if (away.Row != 0) AddResistanceVertical(controller, step.Row);
    if (std::abs(away.Column) == std::abs(away.Row)) AddResistanceDiagonal(controller, step);
}

void AddResistanceOnTileAbility::AddResistanceHorizontal(const PlayGameController& controller,
                                                         int step) const {
    ShieldRay(controller, {step, 0});
}

void AddResistanceOnTileAbility::AddResistanceVertical(const PlayGameController& controller, int step) const {
    ShieldRay(controller, {0, step});
}

void AddResistanceOnTileAbility::AddResistanceDiagonal(const PlayGameController& controller,
                                                       Coordinate step) const {
    ShieldRay(controller, step);
}

// Starts one step past the blocker, which is not shielded itself, and stops at the first place
// without a tile.
void AddResistanceOnTileAbility::ShieldRay(const PlayGameController& controller, Coordinate step) const {
    Coordinate offset = step;
    while (Shield(controller, offset))
        offset = offset + step;
}

// Chooses exactly one wedge. Any offset with both parts set goes diagonally, even an uneven one:
// (2, 1) becomes step (1, 1), where the plain ability would send two straight rays.
void AddWideResistanceOnTileAbility::AddResistance(const PlayGameController& controller,
                                                   Coordinate away) const {
    const Coordinate step = StepTowards(away);
    if (step.Column == 0) return AddResistanceVertical(controller, step.Row);
    if (step.Row == 0) return AddResistanceHorizontal(controller, step.Column);
    AddResistanceDiagonal(controller, step);
}

void AddWideResistanceOnTileAbility::AddResistanceHorizontal(const PlayGameController& controller,
                                                             int step) const {
    ShieldWedge(controller, {step, 0}, {0, 1}, {0, -1});
}

void AddWideResistanceOnTileAbility::AddResistanceVertical(const PlayGameController& controller,
                                                           int step) const {
    ShieldWedge(controller, {0, step}, {1, 0}, {-1, 0});
}

void AddWideResistanceOnTileAbility::AddResistanceDiagonal(const PlayGameController& controller,
                                                           Coordinate step) const {
    // The wedge begins at the diagonal neighbour, so the two tiles next to the blocker are
    // shielded on their own. For step (1, 1) these are (1, 0) and (0, 1), and the wedge then takes
    // (1, 1), (2, 1) and (1, 2) at distance 1.
    const Coordinate alongRow{step.Column, 0}, alongColumn{0, step.Row};
    Shield(controller, alongRow);
    Shield(controller, alongColumn);
    ShieldWedge(controller, step, alongRow, alongColumn);
}

void AddWideResistanceOnTileAbility::ShieldWedge(const PlayGameController& controller, Coordinate step,
                                                 Coordinate oneSide, Coordinate otherSide) const {
    // Only the middle tile decides whether the wedge goes on. Side tiles may fall outside the
    // board without ending it. At each distance it shields the middle and that many tiles to both
    // sides: with step (1, 0), distance 2 covers (2, 0), (2, 1), (2, -1), (2, 2) and (2, -2).
    for (int distance = 1; Shield(controller, Times(step, distance)); ++distance) {
        for (int width = 1; width <= distance; ++width) {
            Shield(controller, Times(step, distance) + Times(oneSide, width));
            Shield(controller, Times(step, distance) + Times(otherSide, width));
        }
    }
}

}  // namespace board
