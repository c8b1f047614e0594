#pragma once

namespace game {

// Names the popups of a continue, and their parts, to templates.
void RegisterContinueComponents();

}  // namespace game
