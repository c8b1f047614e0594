#pragma once

namespace game {

void RegisterCoinPotComponents();

}  // namespace game
