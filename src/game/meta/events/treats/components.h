#pragma once

namespace game {

void RegisterTreatComponents();

}  // namespace game
