#pragma once

#include "engine/core/tasks/task.h"
#include "platform/core/progress.h"

#include <memory>

namespace platform {

// A module's part in the platform's start-up.
class IModuleContext {
public:
    virtual ~IModuleContext() = default;
    virtual void Initialize() = 0;
};

class Module {
public:
    // Before the start-up: a context that comes later is not initialised.
    static void AddModuleContext(std::shared_ptr<IModuleContext> context);
    // For one that lives as long as the program.
    static void AddModuleContext(IModuleContext& context);
    // In the order in which they were added. One that fails leaves out those after it.
    static engine::Task<> InitAsync(Progress progress);
};

}  // namespace platform
