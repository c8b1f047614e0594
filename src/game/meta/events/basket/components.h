#pragma once

namespace game {

void RegisterBasketComponents();

}  // namespace game
