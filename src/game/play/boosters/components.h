#pragma once

namespace game {

void RegisterIngameBoosterComponents();

}  // namespace game
