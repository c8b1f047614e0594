#pragma once

#include "board/entities/booster_creator_listener.h"
#include "board/model/controller/event_reasons.h"

// Puts boosters on the board in place of cubes.
namespace board::BoosterCreator {

// A plain cube that no lock holds can become one.
bool CanCreateBooster(const Tile& tile);
// The board still offers a move with it there. Only a rainbow that joins no group can take the last one.
bool CanMatchAfterCreateBooster(const PlayGameController& controller, const Entity* createEntity,
                                const Tile& targetTile);
// It is on the tile when this returns; ends when that has been shown.
engine::Task<> CreateBooster(Tile& tile, PlayGameController& controller, Entity& entity,
                             IBoosterCreatorListener& listener, CreateBoosterReason reason);
// On random tiles, as long as the listener has boosters and the board has room.
engine::Task<> Create(PlayGameController& controller, IBoosterCreatorListener& listener,
                      CreateBoosterReason reason);

}  // namespace board::BoosterCreator
