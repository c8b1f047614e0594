#pragma once

#include "engine/core/tasks/task_scope.h"

namespace foundation {

// Holds the tasks that must outlive the screen that began them: purchases, uploads, the loops of services.
// Singletons::Reset ends them before it destroys anything that they may touch.
engine::TaskScope& ApplicationScope();

}  // namespace foundation
