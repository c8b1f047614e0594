#pragma once

#include "board/abilities/fly_away/dynamic_fly_away_abilities.h"

namespace game {

// A fly-away piece that takes off. It lands on the tile that it was sent to, also when what stood there has
// fallen meanwhile.
class CustomDynamicFlyAwayAbility final : public board::DynamicFlyAwayAbility {
public:
    using DynamicFlyAwayAbility::DynamicFlyAwayAbility;

    void OnDestroyEntity(board::PlayGameController& controller, board::FlyAwayAttackData& flight) override;
    board::Ability* Clone(board::Arena& arena) const override;

protected:
    engine::Task<> OnLandTarget(board::PlayGameController& controller,
                                const board::FlyAwayAttackData& flight) override;
};

// Two merged fly-aways: several take off, one after the other.
class CustomDynamicFlyAwayByMergeAbility final : public board::DynamicFlyAwayByMergeAbility {
public:
    explicit CustomDynamicFlyAwayByMergeAbility(int flyCount) : DynamicFlyAwayByMergeAbility(flyCount) {}

    // Ends when all have taken off.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomDynamicFlyAwayByMergeAbility>(*this);
    }
};

// A fly-away merged with a line piece or a bomb, which it carries to its target.
class CustomDynamicFlyAwayWithEntityAbility final : public board::DynamicFlyAwayWithEntityAbility {
public:
    // Ends when it has taken off.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override {
        return arena.Make<CustomDynamicFlyAwayWithEntityAbility>(*this);
    }
};

}  // namespace game
