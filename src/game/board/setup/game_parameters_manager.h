#pragma once

#include "foundation/diagnostics/singleton.h"

namespace game {

// What designers tune of a play, read from the asset "GameParametersManager" on first use.
class GameParametersManager : public foundation::Singleton<GameParametersManager> {
public:
    GameParametersManager();

    int matchDelay = 300;  // milliseconds between a tap and the hits that follow
    int bonusScore;        // for each move that is left after a win
};

}  // namespace game
