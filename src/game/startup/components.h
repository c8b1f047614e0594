#pragma once

namespace game {

// Makes the components of every folder known to templates.
void RegisterComponents();

}  // namespace game
