#pragma once

namespace game {

void RegisterRushComponents();

}  // namespace game
