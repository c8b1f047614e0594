#pragma once

namespace game {

void RegisterCakeComponents();

}  // namespace game
