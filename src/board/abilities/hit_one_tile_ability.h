#pragma once

#include "board/abilities/ability.h"
#include "board/model/controller/hit_result.h"

namespace board {

// Hits the tile that it fires on: the hammer, and what a fly-away does where it lands.
class HitOneTileAbility : public Ability {
public:
    explicit HitOneTileAbility(bool hasSpread, HitType hitType) : hitType(hitType) { MergeSpread(hasSpread); }

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return arena.Make<HitOneTileAbility>(*this); }
    bool IsHitOneTile() const override { return true; }

private:
    HitType hitType;
};

}  // namespace board
