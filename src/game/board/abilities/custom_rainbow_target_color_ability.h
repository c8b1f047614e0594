#pragma once

#include "board/abilities/rainbow_random_ability.h"

namespace game {

// A rainbow that fires alone: it clears the plain cubes of its colour.
class CustomRainbowTargetColorAbility final : public board::RainbowRandomAbility {
public:
    explicit CustomRainbowTargetColorAbility(board::ColorIndex color)
        : RainbowRandomAbility(LastBeam::Hits), color(color) {}

    board::ColorIndex Color() const { return color; }

    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomRainbowTargetColorAbility>(*this);
    }

protected:
    bool CanAffectTile(const board::Tile& tile) const override;
    board::ColorIndex PickColor(std::span<board::Tile* const>, board::PlayGameController&) const override {
        return color;
    }

private:
    board::ColorIndex color;
};

}  // namespace game
