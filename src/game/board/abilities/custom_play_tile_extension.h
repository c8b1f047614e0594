#pragma once

#include "board/model/grid/tile.h"
#include "engine/core/tasks/task.h"

namespace game::CustomPlayTileExtension {

// Puts the entity on the tile in place of what stands on its layer. Ends when that has been shown.
engine::Task<> Convert(board::Tile& tile, board::PlayGameController& controller, board::Entity& entity,
                       board::Ignored ignored);

}  // namespace game::CustomPlayTileExtension
