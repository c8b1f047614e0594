/*
 * Swaps the movable entities of two tiles in the model at once and starts the follow-up tasks
 * without waiting for them. Run and CanUseAbility share one check, but only CanUseAbility also
 * asks about the camera area.
 */
#include "board/abilities/rearranging/switch_ability.h"

#include "board/entities/paths/tile_exchange.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {
namespace {

bool CanChangePlaces(std::span<Tile* const> targets) {
    // The size is tested first because the next test reads both tiles.
    return targets.size() == 2 && targets[0] != targets[1] && TileExchange::CanRotate(targets, Rule::CanMove);
}

}  // namespace

engine::Task<> SwitchAbility::Run(PlayGameController& controller, std::span<Tile* const> targets) {
    if (!CanChangePlaces(targets)) return {};
    Tile& first = *targets[0];
    Tile& second = *targets[1];
    SetTileOnActivated(first);
    const EntityArray fromFirst = first.DetachCanMoveEntities();
    // Puts the first tile's entities here and gets back those to be moved the other way. The first
    // tile has been emptied of its own by then.
    const EntityArray fromSecond = controller.MoveEntities(second, fromFirst);
    controller.MoveEntities(first, fromSecond);
    controller.Start(controller.OnMoveEntitiesAsync(first, second, fromFirst));
    controller.Start(controller.OnMoveEntitiesAsync(second, first, fromSecond));
    return {};
}

bool SwitchAbility::CanUseAbility(PlayGameController& controller, std::span<Tile* const> targets) {
    return CanChangePlaces(targets) && std::ranges::all_of(targets, [&](const Tile* tile) {
               return tile->CanMove() && controller.IsInsideCurrentCamera(*tile);
           });
}

}  // namespace board
