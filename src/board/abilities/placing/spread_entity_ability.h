#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/tile_places.h"
#include "board/model/controller/game_view.h"

namespace board {

// Throws copies of an entity from the tile that it fires on to other tiles. Where there is no room for all of
// them, it tries again until its time is up. One firing uses it up.
class AbstractSpreadEntityAbility : public Ability {
public:
    // `timeOut` is in seconds of the game's time; with 0 it tries once.
    AbstractSpreadEntityAbility(int pieceCount, const Entity& createEntity,
                                std::span<Tile* const> ignoreTiles, double timeOut)
        : pieceCount(pieceCount), timeOut(timeOut), createEntity(&createEntity), ignoreTiles(ignoreTiles) {}

    // Still to be thrown.
    int PieceCount() const { return pieceCount; }

    // Ends when all have landed, or when the time is up. A failure is logged and ends it too.
    engine::Task<> Run(PlayGameController& controller, std::span<Tile* const> targets) override;
    bool CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) override {
        return CanFireFrom(controller, targets);
    }

protected:
    const Entity& ThrownEntity() const { return *createEntity; }

    // So many at most, the best first.
    virtual std::vector<Tile*> SearchDestination(PlayGameController& controller, int searchCount,
                                                 std::span<Tile* const> targets);
    virtual std::vector<Tile*> GetCandidateTiles(PlayGameController& controller,
                                                 std::span<Tile* const> targets);
    virtual bool CanThrowTile(const Tile& destTile, const PlayGameController& controller) const;
    virtual bool CanThrow(const Tile& destTile, const Entity& throwEntity) const;
    virtual void SetCandidateOrder(std::vector<Tile*>& candidates, PlayGameController& controller) const = 0;

    // Between two tries; 0 for one frame.
    virtual double RetrySeconds() const { return 0; }
    // One batch of throws.
    virtual engine::Task<> CreateSpreadEntities(PlayGameController& controller, std::vector<Tile*> targets,
                                                std::vector<Tile*> tiles);
    // Shows a batch, and calls back once for each tile, as its copy lands.
    engine::Task<> SpreadAsync(PlayGameController& controller, std::vector<Tile*> targets,
                               std::vector<Tile*> tiles, TileCallback onLanding);
    virtual void OnTileComplete(PlayGameController& controller, Tile& tile);

    // For Clone: a copy shares no entity with the original.
    template <typename Kind>
    static Ability* CloneOf(const Kind& ability, Arena& arena) {
        AbstractSpreadEntityAbility* const copy = arena.Make<Kind>(ability);
        copy->createEntity = copy->createEntity->Clone(arena);
        return copy;
    }

private:
    engine::Task<> ThrowAll(PlayGameController& controller, std::vector<Tile*> targets);

    int pieceCount;
    double timeOut;
    const Entity* createEntity;
    TilePlaces ignoreTiles;
};

}  // namespace board
