#pragma once

namespace board {

// Lets templates use the components of this folder.
void RegisterBoardViewComponents();

}  // namespace board
