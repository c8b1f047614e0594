#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// Several entities as one outcome of a draw: put on a tile in play, it leaves them there in its place.
class MultiEntity : public EntityKind<MultiEntity, EntityWithParameter<EntityListParameter>> {
public:
    // The templates outlive it.
    explicit MultiEntity(std::vector<const Entity*> entities = {});

    // The lowest layer first.
    std::span<const Entity* const> Entities() const {
        return parameter ? parameter->entities : std::span<const Entity* const>();
    }

    void OnCreateInGameOnTile(PlayGameController& controller, Tile& tile) override;
    // Throws std::logic_error: no level may hold one.
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
    int CompareTo(const Entity* other) const override;
};

// What the mission to reach a score shows.
class ScoreDisplayerEntity : public EntityKind<ScoreDisplayerEntity, EntityWithParameter<ZeroParameter>> {
public:
    ScoreDisplayerEntity() : EntityKind(EntityIndex::SCORE_DISPLAYER) {}
};

}  // namespace board
