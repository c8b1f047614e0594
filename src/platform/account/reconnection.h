#pragma once

#include "engine/core/tasks/task.h"

namespace platform::ostrane {

// Starts the account, and starts it again whenever a start has ended without a login: when the phone's
// network returns, and otherwise after pauses that grow. It asks first whether the service is there at all,
// so that a bad line costs nobody who waits for the account a further wait. It lasts for the run.
engine::Task<> KeepConnected();

}  // namespace platform::ostrane
