#pragma once

namespace game {

void RegisterRankingComponents();

}  // namespace game
