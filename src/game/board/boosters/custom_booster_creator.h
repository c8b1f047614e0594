#pragma once

#include "board/entities/booster_creator_listener.h"
#include "board/model/controller/event_reasons.h"
#include "board/model/grid/tile.h"

// Puts special pieces on the board that no match has made.
namespace game::CustomBoosterCreator {

// A plain cube that nothing holds down can become one.
bool CanCreateBooster(const board::Tile& tile);
// Turns the tile's cube into the booster. Ends when that has been shown.
engine::Task<> CreateBooster(board::Tile& tile, board::PlayGameController& controller, board::Entity& entity,
                             board::IBoosterCreatorListener& listener, board::CreateBoosterReason reason,
                             board::Ignored ignored);
// Puts so many of the listener's boosters on the board, one after the other. Those that find no room stay
// with the listener.
engine::Task<> Create(board::PlayGameController& controller, board::IBoosterCreatorListener& listener,
                      int boosterCount, board::CreateBoosterReason reason, board::Ignored ignored);
// The same out of the basket: all at once, or none while there is no room for all.
engine::Task<> CreatePicnicBasketBooster(board::PlayGameController& controller,
                                         board::IBoosterCreatorListener& listener, int boosterCount,
                                         board::CreateBoosterReason reason, board::Ignored ignored);
// After a win: sends a booster to the board for each move that is left, as long as there are cubes. Ends when
// the last one has arrived.
engine::Task<> CreateBonus(board::PlayGameController& controller, board::IBoosterCreatorListener& listener,
                           int boosterCount, board::CreateBoosterReason reason, board::Ignored ignored);

}  // namespace game::CustomBoosterCreator
