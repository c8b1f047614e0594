#pragma once

namespace game {

void RegisterGamePopupComponents();

}  // namespace game
