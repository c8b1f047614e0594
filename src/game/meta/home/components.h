#pragma once

namespace game {

// Lets templates use the components of the main page, but for those of the episodes.
void RegisterHomeComponents();

}  // namespace game
