#pragma once

namespace game {

void RegisterRaceComponents();

}  // namespace game
