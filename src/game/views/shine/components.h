#pragma once

namespace game {

// Lets templates use the components of this folder.
void RegisterShineComponents();

}  // namespace game
