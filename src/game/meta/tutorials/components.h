#pragma once

namespace game {

void RegisterTutorialComponents();

}  // namespace game
