#pragma once

namespace game {

void RegisterLeagueComponents();

}  // namespace game
