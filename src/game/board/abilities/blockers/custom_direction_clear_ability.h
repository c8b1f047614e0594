#pragma once

#include "board/abilities/direction_clear_ability.h"

#include <span>

namespace game {

// Clears every tile in one direction, locks and all. Taps have to wait meanwhile, and nothing falls.
class CustomDirectionClearAbility final : public board::DirectionClearAbility {
public:
    using DirectionClearAbility::DirectionClearAbility;

    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomDirectionClearAbility>(*this);
    }
};

}  // namespace game
