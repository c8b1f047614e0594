#pragma once

namespace game {

void RegisterLeaderboardComponents();

}  // namespace game
