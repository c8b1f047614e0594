#pragma once

#include "board/abilities/rainbow/rainbow_random_ability.h"

namespace game {

// A rainbow that fires alone: it clears the plain cubes of its colour.
class CustomRainbowTargetColorAbility final : public board::RainbowTargetColorAbility {
public:
    explicit CustomRainbowTargetColorAbility(board::ColorIndex color)
        : RainbowTargetColorAbility(color, LastBeam::Hits) {}

    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRainbowTargetColorAbility>(*this);
    }

protected:
    bool CanAffectTile(const board::Tile& tile) const override;
};

}  // namespace game
