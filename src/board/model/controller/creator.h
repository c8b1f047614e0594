#pragma once

#include "board/level/model/creator_parameter.h"
#include "board/model/controller/creator_detail.h"
#include "board/model/grid/entity_with_parameter.h"

#include <vector>

namespace board {

// Refills the board. It stands on a tile of its own, out of sight, and makes a new piece whenever a tile
// below it needs one: a special entity when the level's spawn settings allow one, otherwise a normal piece.
class Creator : public EntityWithParameter<CreatorParameter> {
public:
    static Creator* From(Entity& entity) {
        return entity.Has(Trait::Creator) ? static_cast<Creator*>(&entity) : nullptr;
    }

    // Simulations have placeholders in place of normal pieces.
    void SetForceSpawnDummyPiece(bool force) { forceSpawnDummyPiece = force; }
    const std::vector<CreatorDetail>& CreatorDetails() const { return *creatorDetails; }
    bool IsSelected(const Entity& entity) const { return IsCreationAvailable(entity); }
    bool IsCreationAvailable(const Entity& entity) const;
    bool CanCreateEntity(const Entity& missionEntity) const;
    virtual Entity* CreateEntity(PlayGameController& controller, Tile& parentTile, Tile& dropToTile,
                                 Spawn spawn);

    Entity* GetOrCreateCanMoveEntity(PlayGameController& controller, Tile& parentTile, Tile& dropToTile,
                                     Spawn spawn) override;
    void OnCreateAfterLoad(GameController& controller, Tile& tile) override;
    void Apply(GameController& controller, Tile* tile) override;
    bool CanShowTile(DrawMode mode) const override { return mode != DrawMode::GAME; }

protected:
    // The details are the initializer's and outlive the creator.
    Creator(EntityIndex index, board::Layer layer, const std::vector<CreatorDetail>& creatorDetails);

private:
    const std::vector<CreatorDetail>* creatorDetails;
    std::vector<const CreatorDetail*> availableCreatorDetails;  // by priority
    bool forceSpawnDummyPiece = false;
};

class DefaultCreator final : public Creator {
public:
    explicit DefaultCreator(const std::vector<CreatorDetail>& creatorDetails);

protected:
    Entity* CopyTo(board::Arena& arena) const override { return arena.Make<DefaultCreator>(*this); }
};

// Stands in the piece slot.
class CreatorPiece final : public Creator {
public:
    explicit CreatorPiece(const std::vector<CreatorDetail>& creatorDetails);

protected:
    Entity* CopyTo(board::Arena& arena) const override { return arena.Make<CreatorPiece>(*this); }
};

}  // namespace board
