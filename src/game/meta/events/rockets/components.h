#pragma once

namespace game {

void RegisterRocketComponents();

}  // namespace game
