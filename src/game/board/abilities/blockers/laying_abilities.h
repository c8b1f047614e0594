#pragma once

#include "board/abilities/ability.h"
#include "board/abilities/tile_places.h"
#include "board/model/grid/entity.h"
#include "board/model/grid/entity_index.h"

#include <span>

namespace game {

// What a breaking blocker leaves around it: a new entity on each of the tiles that can take one. The blocker
// stays for the two frames that it takes; the picture of the spread runs on by itself.
class LayingAbility : public board::Ability {
public:
    // Its targets play no part.
    engine::Task<> Run(board::PlayGameController& controller, std::span<board::Tile* const>) override;
    bool CanUseAbility(board::PlayGameController&, std::span<board::Tile* const>) override {
        return !affectedTiles.IsEmpty();
    }
    bool CanAffectTile(const board::PlayGameController& controller, const board::Tile& tile) const;

protected:
    LayingAbility(board::EntityIndex kind, const board::Tile& startTile,
                  std::span<board::Tile* const> affectedTiles);

    // What stands on the tile leaves room for it.
    virtual bool HasRoom(const board::Tile& tile) const = 0;
    // For each new entity, before it is placed.
    virtual void Prepare(board::PlayGameController&, board::Entity&) const {}

private:
    void Lay(board::PlayGameController& controller) const;

    board::EntityIndex kind;
    int startTileIndex;
    board::TilePlaces affectedTiles;
};

// Bubbles: under plain pieces and on empty tiles, never on anything else that lies flat. `hitAbility` passes
// them by.
class CustomAddShadeAbility final : public LayingAbility {
public:
    CustomAddShadeAbility(const board::Tile& startTile, std::span<board::Tile* const> affectedTiles,
                          const board::Ability* hitAbility = nullptr)
        : LayingAbility(board::EntityIndex::NORMAL_SHADE, startTile, affectedTiles), hitAbility(hitAbility) {}

    board::Ability* Clone(board::Arena& arena) const override;

protected:
    bool HasRoom(const board::Tile& tile) const override;
    void Prepare(board::PlayGameController& controller, board::Entity& shade) const override;

private:
    const board::Ability* hitAbility;
};

// Gelato, also in place of other locks. `hitAbility` passes it by.
class CustomSpreadPassableBlockerLockAbility final : public LayingAbility {
public:
    CustomSpreadPassableBlockerLockAbility(const board::Tile& startTile,
                                           std::span<board::Tile* const> affectedTiles,
                                           const board::Ability* hitAbility)
        : LayingAbility(board::EntityIndex::PASSABLE_BLOCKER_LOCK, startTile, affectedTiles),
          hitAbility(hitAbility) {}

    board::Ability* Clone(board::Arena& arena) const override;

protected:
    bool HasRoom(const board::Tile& tile) const override;
    void Prepare(board::PlayGameController& controller, board::Entity& lock) const override;

private:
    const board::Ability* hitAbility;
};

}  // namespace game
