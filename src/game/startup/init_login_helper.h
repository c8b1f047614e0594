#pragma once

#include "engine/core/tasks/task.h"

namespace game {

// Sees to it that the phone and the cloud go on with the same saved game, from the account's start to the end
// of the run. A round of it is due whenever another phone may have played on: the account starts, the player
// is back from the background, an upload is refused. A round that fails is repeated. After one that went well
// the player gets what the operators have sent him.
class InitLoginHelper {
public:
    // Before the account starts, which may take less than a frame.
    static void SetOstraneCallback();
    // The first round is over, well or not, and so are the gifts after it. It stays false while there is no
    // network. Only the player's road has rounds; on the others there is none to wait for.
    static bool IsComplete();
    // No choice between two copies can take away what the player is given now.
    static bool IsSettled();
    // One is about to begin.
    static bool IsRoundDue();

    // For a sign-in that came to nothing: it may have taken over a round, or have ended what one had settled.
    static void RepeatRound();

    static engine::Task<> LoadHollicot();
};

}  // namespace game
