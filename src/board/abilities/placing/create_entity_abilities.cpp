/*
 * Places a clone of a stored entity on the first target tile. Run records the tile, sets the clone
 * on it and passes both to Show, which the delayed kind overrides to keep the tile fully locked
 * while the view plays the appearance.
 */
#include "board/abilities/placing/create_entity_abilities.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"

namespace board {

engine::Task<> CreateEntityAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (targets.empty()) return {};
    SetTileOnActivated(*targets[0]);
    Entity& entity = *createdEntity->Clone(controller.Arena());
    // The board changes before Show is called, so a play without a view ends with the same entity
    // in place.
    targets[0]->SetEntity(entity);
    return Show(controller, *targets[0], entity);
}

const Entity& CreateEntityAbility::CloneEntity(Arena& arena) const {
    return *createdEntity->Clone(arena);
}

engine::Task<> CreateEntityAbilityWithDelay::Show(PlayGameController& controller, Tile& tile,
                                                  Entity& entity) {
    if (!controller.View()) return {};
    return LockWhile(tile, TileLock::Kind::Full,
                     [&] { return controller.View()->OnMakeEntity(tile, entity, MakeEntityReason::CREATE); });
}

}  // namespace board
