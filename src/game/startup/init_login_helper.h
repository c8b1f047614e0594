#pragma once

#include "engine/core/tasks/task.h"

namespace game {

// What follows the account's start, once the platform is up: the first sync, then the gifts that wait for the
// player. An account that connects later in the run, or again, gets both then, and so does a sync that failed
// or has become due anew, when the player is back from his level. Two rounds never run at once.
class InitLoginHelper {
public:
    // Before the account starts, which may take less than a frame.
    static void SetOstraneCallback();
    // A first sync is over, well or not. It stays false while there is no network. Only the
    // player's road has one; on the others there is none to wait for.
    static bool IsComplete();
    // The first one, or its gifts, are under way, or the account is still starting and there is a network.
    static bool IsSyncComing();
    // No choice between two copies can take away what the player is given now.
    static bool IsSettled();
    // A start of the account is under way, or what follows it.
    static bool IsAccountStarting();
    static engine::Task<> LoadHollicot();
};

}  // namespace game
