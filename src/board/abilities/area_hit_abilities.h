#pragma once

#include "board/abilities/hit_ability.h"
#include "board/level/model/entity_parameters.h"

namespace board {

// Hits every tile in play.
class HitAllAbility : public HitAbility {
public:
    Ability* Clone(Arena& arena) const override { return arena.Make<HitAllAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;
};

// Hits a row or a column, with or without the tile that it fires on.
class RemoveLineAbility : public HitAbility {
public:
    RemoveLineAbility(board::LineDirection lineDirection, bool includeCenter)
        : lineDirection(lineDirection), includeCenter(includeCenter) {}

    board::LineDirection LineDirection() const { return lineDirection; }

    board::HitType HitType() const override { return HitType::LINE; }
    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveLineAbility>(*this); }
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    board::LineDirection lineDirection;
    bool includeCenter;
};

// Hits a diamond, or a square with cut corners, around the tile that it fires on.
class RemoveRhombusBombAbility : public HitAbility {
public:
    RemoveRhombusBombAbility(int explosionRange, bool isRhombus)
        : explosionRange(explosionRange), isRhombus(isRhombus) {}

    int ExplosionRange() const { return explosionRange; }
    bool IsRhombus() const { return isRhombus; }

    Ability* Clone(Arena& arena) const override { return arena.Make<RemoveRhombusBombAbility>(*this); }
    std::string ToString() const override;
    std::optional<std::vector<Tile*>> GetAffectedTiles(PlayGameController& controller,
                                                       std::span<Tile* const> targets) const override;

private:
    int explosionRange;
    bool isRhombus;
};

}  // namespace board
