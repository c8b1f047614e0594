#pragma once

namespace game {

void RegisterPassComponents();

}  // namespace game
