#pragma once

#include "engine/core/tasks/task.h"

namespace game {

// What follows the account's start, once the platform is up: the gifts that wait for the player, then the
// first sync. An account that connects later in the run, or again, gets both then; two rounds never run at
// once.
class InitLoginHelper {
public:
    // Before the account starts, which may take less than a frame.
    static void SetOstraneCallback();
    // A first sync is over, well or not. It stays false while there is no network. Only the
    // player's road has one; on the others there is none to wait for.
    static bool IsComplete();
    // The first one runs, or the account is still starting and there is a network.
    static bool IsSyncComing();
    // A start of the account is under way, or what follows it.
    static bool IsAccountStarting();
    static engine::Task<> LoadHollicot();
};

}  // namespace game
