#pragma once

#include "board/abilities/ability.h"
#include "board/model/grid/direction.h"

namespace board {

// What lies behind a blocker, seen from where a line started, resists the rest of that line.
class AddResistanceOnTileAbility : public Ability {
public:
    // Shields nothing from an ability that fired from no tile.
    AddResistanceOnTileAbility(const Ability* hitAbility, const Tile& currentTile);

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController&, std::span<Tile* const>) override { return true; }
    Ability* Clone(Arena& arena) const override { return arena.Make<AddResistanceOnTileAbility>(*this); }

protected:
    // `away` leads from the line's start to the blocker.
    virtual void AddResistance(const PlayGameController& controller, Coordinate away) const;
    // Each shields what lies behind the blocker that way. A step is 1 or -1.
    virtual void AddResistanceHorizontal(const PlayGameController& controller, int step) const;
    virtual void AddResistanceVertical(const PlayGameController& controller, int step) const;
    virtual void AddResistanceDiagonal(const PlayGameController& controller, Coordinate step) const;
    // The tile that far from the blocker. False outside the board.
    bool Shield(const PlayGameController& controller, Coordinate offset) const;

private:
    void ShieldRay(const PlayGameController& controller, Coordinate step) const;

    const Ability* hitAbility;  // only tells hits apart, and may belong to another board
    Coordinate current;
    Coordinate origin;
};

// The same in a wedge that widens behind the blocker.
class AddWideResistanceOnTileAbility : public AddResistanceOnTileAbility {
public:
    using AddResistanceOnTileAbility::AddResistanceOnTileAbility;

    Ability* Clone(Arena& arena) const override { return arena.Make<AddWideResistanceOnTileAbility>(*this); }

protected:
    void AddResistance(const PlayGameController& controller, Coordinate away) const override;
    void AddResistanceHorizontal(const PlayGameController& controller, int step) const override;
    void AddResistanceVertical(const PlayGameController& controller, int step) const override;
    void AddResistanceDiagonal(const PlayGameController& controller, Coordinate step) const override;

private:
    // It widens from its middle to these two sides.
    void ShieldWedge(const PlayGameController& controller, Coordinate step, Coordinate oneSide,
                     Coordinate otherSide) const;
};

}  // namespace board
