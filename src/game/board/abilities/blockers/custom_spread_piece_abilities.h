#pragma once

#include "board/abilities/placing/spread_piece_abilities.h"

#include <span>
#include <vector>

namespace game {

// Where this game's throws may land: on a cube or an empty tile that nothing covers, at rest or not.
template <typename Base>
class CustomThrow : public Base {
public:
    using Base::Base;

protected:
    bool CanThrowTile(const board::Tile& destTile,
                      const board::PlayGameController& controller) const override;
    bool CanThrow(const board::Tile& destTile, const board::Entity& throwEntity) const override;
};

// To any such tile.
class CustomSpreadPieceNearbyAbility final : public CustomThrow<board::SpreadPieceRandomAbility> {
public:
    using CustomThrow::CustomThrow;

    // The blast that made it throw. It spares what is thrown, however fast that lands.
    void SetHitAbility(const board::Ability* ability) { hitAbility = ability; }

    // The turn goes on while it waits for room.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override;

protected:
    void OnTileComplete(board::PlayGameController& controller, board::Tile& tile) override;

private:
    const board::Ability* hitAbility = nullptr;
};

// Cakes, after a moment.
class CustomSpreadTreasurePieceAbility final : public CustomThrow<board::SpreadTreasurePieceAbility> {
public:
    using CustomThrow::CustomThrow;

    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const> targets) override;
    board::Ability* Clone(board::Arena& arena) const override { return CloneOf(*this, arena); }
};

// Tries once. It throws nothing into mid-air, and spares one colour group, so that a move is left.
class CustomSpreadPieceAbility final : public CustomThrow<board::SpreadPieceRandomAbility> {
public:
    CustomSpreadPieceAbility(int pieceCount, const board::Entity& createEntity)
        : CustomThrow(pieceCount, createEntity, {}, 0) {}

    board::Ability* Clone(board::Arena& arena) const override { return CloneOf(*this, arena); }

protected:
    bool CanThrow(const board::Tile& destTile, const board::Entity& throwEntity) const override;
    std::vector<board::Tile*> GetCandidateTiles(board::PlayGameController& controller,
                                                std::span<board::Tile* const> targets) override;
};

extern template class CustomThrow<board::SpreadPieceRandomAbility>;
extern template class CustomThrow<board::SpreadTreasurePieceAbility>;

}  // namespace game
