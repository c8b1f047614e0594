#pragma once

namespace game {

void RegisterBlockerViewComponents();

}  // namespace game
