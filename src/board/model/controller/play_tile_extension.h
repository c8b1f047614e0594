#pragma once

#include "board/model/controller/hit_result.h"
#include "board/model/grid/tile.h"
#include "engine/core/tasks/task.h"

#include <array>
#include <cstddef>
#include <memory_resource>
#include <vector>

namespace board {

// Hits the entities of one tile, and remembers what came of it. Serves one hit at a time.
class IHitValidator {
public:
    struct Hit {
        HitResult result;
        Entity* entity = nullptr;
    };

    IHitValidator() { hitResults.reserve(roomForHits); }
    IHitValidator(const IHitValidator&) = delete;
    IHitValidator& operator=(const IHitValidator&) = delete;
    virtual ~IHitValidator() = default;

    virtual void Validate(Tile& tile, PlayGameController& controller, HitType hitType,
                          Ability* hitAbility) = 0;

    // The hit reached every entity that it was meant to reach.
    bool TraverseAllEntities() const { return traverseAllEntities; }
    const std::pmr::vector<Hit>& HitResults() const { return hitResults; }

protected:
    void HitUntilBroken(Tile& tile, PlayGameController& controller, Entity& entity, HitType hitType,
                        Ability* hitAbility);

    bool traverseAllEntities = true;

private:
    static constexpr size_t roomForHits = 8;
    std::array<std::byte, roomForHits * sizeof(Hit)> room;
    std::pmr::monotonic_buffer_resource memory{room.data(), room.size()};

protected:
    std::pmr::vector<Hit> hitResults{&memory};
};

// Hits each entity once from the highest layer down, until one shields the rest.
class DefaultHitValidator final : public IHitValidator {
public:
    void Validate(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility) override;
};

// Hits everything that can be destroyed until it breaks; nothing shields.
class InfiniteHitValidator final : public IHitValidator {
public:
    void Validate(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility) override;
};

// Hits the piece and what lies above it until they break; nothing shields, and what lies below is spared.
class DestroyPieceHitValidator final : public IHitValidator {
public:
    void Validate(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility) override;
};

// What happens to a tile in play. Everything that damages the board goes through here.
//
// A hit has reached its entities, and those of the splashed neighbours, when the call returns. The returned
// task ends when all reports, animations and destructions that followed have ended. Hand it to
// controller.Start when nobody waits for it.
namespace PlayTileExtension {

engine::Task<> HitAsync(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                        bool hasSpread);
engine::Task<> HitAsyncWithValidator(Tile& tile, PlayGameController& controller, HitType hitType,
                                     Ability* hitAbility, bool hasSpread, IHitValidator& validator);
void Hit(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility, bool hasSpread);
void HitWithValidator(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                      bool hasSpread, IHitValidator& validator);
void HitInfinite(Tile& tile, PlayGameController& controller, HitType hitType, Ability* hitAbility,
                 bool hasSpread);

// The parts of a hit, for abilities that hit in their own way.
HitResult HitEntity(Tile& tile, PlayGameController& controller, Entity& entity, HitType hitType,
                    Ability* hitAbility);
// Reports a changed entity and destroys it when it broke.
engine::Task<> SendHitEntity(Tile& tile, PlayGameController& controller, HitResult result, Entity& entity,
                             HitType hitType);
// Reports every changed entity of a hit.
engine::Task<> SendHitEntities(Tile& tile, PlayGameController& controller, const IHitValidator& validator,
                               HitType hitType);
void CreateSpread(Tile& tile, PlayGameController& controller);
void SendSplashHit(Tile& tile, PlayGameController& controller, HitType hitType, Entity* hitEntity,
                   Ability* hitAbility);
engine::Task<> SplashHitAsync(Tile& tile, PlayGameController& controller, Tile& caller, HitType hitType,
                              Entity* hitEntity, Ability* hitAbility);
bool CanSplashHit(const PlayGameController& controller, const Tile& tile);

// Destroys an entity and fires its ability first. Does nothing with one that may not be destroyed.
engine::Task<> DestroyEntityWithAbilityAsync(Tile& tile, PlayGameController& controller, Entity* entity,
                                             HitType hitType, Ignored ignored = {});
void DestroyEntityWithAbility(Tile& tile, PlayGameController& controller, Entity* entity, HitType hitType);

// Puts the entity on the tile in place of what stands on its layer.
engine::Task<> Convert(Tile& tile, PlayGameController& controller, Entity& entity, bool ignoreMission);
// Moves the entity of that layer from target to tile.
void ChangeEntity(Tile& tile, PlayGameController& controller, Tile& target, Layer layer);
void ValidateEntities(Tile& tile, PlayGameController& controller);
void OnBeforeDestroy(Tile& tile, PlayGameController& controller);
// NONE without a coloured piece.
ColorIndex GetColor(const Tile* tile);
// What leaves the tile in a drop.
EntityArray GetOrCreateCanMoveEntities(Tile& tile, PlayGameController& controller, Tile& dropToTile,
                                       Spawn spawn);

}  // namespace PlayTileExtension

}  // namespace board
