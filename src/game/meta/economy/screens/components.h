#pragma once

namespace game {

void RegisterEconomyComponents();

}  // namespace game
