#pragma once

#include "tools/play/command_words.h"

namespace game {
class CustomPlayGameController;
}

namespace tools {

// `booster start|picnic KIND...` and `booster hammer X Y`, on a board that waits for a tap.
void UseBooster(game::CustomPlayGameController& board, Words words);

}  // namespace tools
