#pragma once

namespace game {

void RegisterSpinComponents();

}  // namespace game
