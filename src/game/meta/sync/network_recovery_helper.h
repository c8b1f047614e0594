#pragma once

#include "engine/core/tasks/task.h"

namespace game {

struct NetworkRecoveryHelper {
    // For a screen that needs the back end: connects an account whose start found no network. True: it is
    // ready.
    static engine::Task<bool> EnsureOstraneReadyAsync();
};

}  // namespace game
