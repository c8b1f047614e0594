#pragma once

#include "board/entities/booster_creator_listener.h"

#include <vector>

namespace game {

// Each entity goes to the tile at its place.
struct BoosterInfoList {
    std::vector<board::Tile*> tiles;
    std::vector<board::Entity*> entities;
};

// Finds tiles for so many of the listener's boosters, the first candidates first, and takes each from the
// listener as it finds one. Two keep away from each other and from special pieces, so that no tap spends them
// both by accident; among three or more, two touch and can be merged.
engine::Task<BoosterInfoList> GetBoosterInfoList(int count, std::vector<board::Tile*> candidates,
                                                 board::PlayGameController& controller,
                                                 board::IBoosterCreatorListener& listener);

}  // namespace game
