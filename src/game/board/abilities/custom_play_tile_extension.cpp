/*
 * Swaps an entity into its layer on a tile and gives the controller both the new and the displaced
 * one.
 */
#include "game/board/abilities/custom_play_tile_extension.h"

#include "board/model/controller/play_game_controller.h"

namespace game {

using namespace board;

engine::Task<> CustomPlayTileExtension::Convert(Tile& tile, PlayGameController& controller, Entity& entity,
                                                Ignored ignored) {
    Entity* const previous = tile.GetEntity(entity.Layer());
    // The swap happens during the call itself, before the returned task is awaited.
    tile.SetEntity(entity, ignored);
    return controller.OnConvert(tile, entity, previous);
}

}  // namespace game
