#pragma once

#include "board/abilities/area_hit_abilities.h"

namespace game {

// Hits everything in play once.
class CustomHitAllAbility final : public board::HitAllAbility {
public:
    // What the view shows it as: a plain blast, or two merged rainbows.
    enum class Type { HIT_ALL = 101, RAINBOW_DOUBLE = 102 };

    explicit CustomHitAllAbility(Type type) : type(type) {}

    Type CustomType() const { return type; }

    // Ends when all tiles have been hit.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomHitAllAbility>(*this);
    }

private:
    Type type;
};

}  // namespace game
