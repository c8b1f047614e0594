#pragma once

#include "board/abilities/placing/spread_entity_ability.h"

namespace board {

// Throws pieces, which take the place of cubes. A tile that one is flying to is locked and counts as holding
// it already.
class AbstractSpreadPieceAbility : public AbstractSpreadEntityAbility {
public:
    AbstractSpreadPieceAbility(int pieceCount, const Entity& createEntity, std::span<Tile* const> ignoreTiles,
                               double timeOut);

protected:
    double RetrySeconds() const override { return 0.1; }
    engine::Task<> CreateSpreadEntities(PlayGameController& controller, std::vector<Tile*> targets,
                                        std::vector<Tile*> tiles) override;
    void OnTileComplete(PlayGameController& controller, Tile& tile) override;
};

// To the nearest tiles.
class SpreadPieceNearbyAbility : public AbstractSpreadPieceAbility {
public:
    using AbstractSpreadPieceAbility::AbstractSpreadPieceAbility;

    Ability* Clone(Arena& arena) const override { return CloneOf(*this, arena); }

protected:
    void SetCandidateOrder(std::vector<Tile*>& candidates, PlayGameController& controller) const override;
};

// To any tiles.
class SpreadPieceRandomAbility : public AbstractSpreadPieceAbility {
public:
    using AbstractSpreadPieceAbility::AbstractSpreadPieceAbility;

    Ability* Clone(Arena& arena) const override { return CloneOf(*this, arena); }

protected:
    void SetCandidateOrder(std::vector<Tile*>& candidates, PlayGameController& controller) const override;
};

// Treasure, high up: each in another column that has a goal, when there are enough of those.
class SpreadTreasurePieceAbility : public AbstractSpreadPieceAbility {
public:
    using AbstractSpreadPieceAbility::AbstractSpreadPieceAbility;

    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    Ability* Clone(Arena& arena) const override { return CloneOf(*this, arena); }

protected:
    std::vector<Tile*> SearchDestination(PlayGameController& controller, int searchCount,
                                         std::span<Tile* const> targets) override;
    void SetCandidateOrder(std::vector<Tile*>& candidates, PlayGameController& controller) const override;
};

}  // namespace board
