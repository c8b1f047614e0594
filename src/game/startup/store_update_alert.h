#pragma once

#include "engine/core/tasks/task.h"

namespace game {

// Offers the newer version that the remote values name, if there is one. For a mandatory one it never ends.
engine::Task<> CheckAndShowStoreUpdatePopupAsync();

}  // namespace game
