#pragma once

#include "board/setup/framework_game.h"

#include <span>
#include <string>

namespace board {

// The kinds that the game has a template for and that the editor paints with, by number.
std::vector<EntityIndex> AllKinds(const IGameInitializer& game);

// A level in the binary form as a careless designer would paint it: so many strokes of those kinds on a full
// board of cubes, wherever the editor lets them go. It need not pass the game's checks.
std::string MixedLevel(std::shared_ptr<const FrameworkGame> game, std::span<const EntityIndex> kinds,
                       int strokes, int seed);

}  // namespace board
