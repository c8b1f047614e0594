#pragma once

#include "board/model/controller/game_initializer.h"

#include <vector>

// The lists of this game's kinds. What they hold is made in the arena that they are given.
namespace game::CustomEntityCatalogue {

inline constexpr int paletteColumns = 7;

// What creators can drop in place of cubes, with the names that the editor shows.
std::vector<board::CreatorDetail> CreatorEntities(board::Arena& arena);
// One of each kind that a level may hold. The creator keeps the list that it is given.
std::vector<board::Entity*> EntityTemplates(board::Arena& arena,
                                            const std::vector<board::CreatorDetail>& creatorEntities);
// What the editor offers to paint, row by row.
std::vector<board::Entity*> Palette(board::Arena& arena,
                                    const std::vector<board::CreatorDetail>& creatorEntities);
// The goals that the editor offers. The first is none.
std::vector<board::Named<board::Mission>> Missions(board::Arena& arena);

}  // namespace game::CustomEntityCatalogue
