#pragma once

namespace game {

void RegisterShopComponents();

}  // namespace game
