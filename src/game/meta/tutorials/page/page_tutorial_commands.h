#pragma once

#include "game/meta/tutorials/dialogue/dialogue_command.h"

namespace game::page_tutorial {

// "TutorialCommand", "TutorialSetMaskCommand" and "TutorialSetHandCommand". No tap cuts them short, and a
// mistake in one of their rows is logged and ends only that row.
dialogue::CommandList PageCommands();

}  // namespace game::page_tutorial
