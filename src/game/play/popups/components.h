#pragma once

namespace game {

// Names the popups around a level, and their parts, to templates.
void RegisterLevelPopupComponents();

}  // namespace game
