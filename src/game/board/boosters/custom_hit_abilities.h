#pragma once

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/hit_one_tile_ability.h"

namespace game {

// The hammer. It also strikes locks and roll-ups that lie over no piece.
class CustomHitOneTileAbility final : public board::HitOneTileAbility {
public:
    using HitOneTileAbility::HitOneTileAbility;

    bool CanUseAbility(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomHitOneTileAbility>(*this);
    }
};

class CustomHitSameColorAbility final : public board::HitSameColorAbility {
public:
    // What the view shows it as.
    enum class TYPE { JAMJAR = 0, MAGIC_WAND = 1 };

    CustomHitSameColorAbility(board::ColorIndex color, TYPE type) : HitSameColorAbility(color), type(type) {}

    TYPE Type() const { return type; }
    void SetType(TYPE newType) { type = newType; }

    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomHitSameColorAbility>(*this);
    }

private:
    TYPE type;
};

}  // namespace game
