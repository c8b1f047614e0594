/*
 * Collects the modules' contexts and initialises them one by one at start-up. InitAsync hands
 * AsyncUtility one step for each context, so long initialisations are spread over frames.
 */
#include "platform/core/module.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/async_utility.h"

#include <vector>

#include <fmt/format.h>

namespace platform {
namespace {

struct ModuleRegistry : foundation::Singleton<ModuleRegistry> {
    std::vector<std::shared_ptr<IModuleContext>> moduleContexts;
};

}  // namespace

void Module::AddModuleContext(std::shared_ptr<IModuleContext> context) {
    ModuleRegistry::Instance().moduleContexts.push_back(std::move(context));
}

void Module::AddModuleContext(IModuleContext& context) {
    // The empty deleter lets the list hold a context that it does not own, so the object must
    // outlive its use by InitAsync.
    AddModuleContext(std::shared_ptr<IModuleContext>(&context, [](IModuleContext*) {}));
}

engine::Task<> Module::InitAsync(Progress progress) {
    const int count = static_cast<int>(ModuleRegistry::Instance().moduleContexts.size());
    if (count == 0) {
        // Without contexts a single step still runs, so that the progress reaches its end.
        return AsyncUtility::RunActions("Module.InitAsync Empty", 1, [progress](int) {
            progress.Report(1);
            return engine::Task<>();
        });
    }
    return AsyncUtility::RunActions("Module.InitAsync", count, [progress, count](int index) {
        // Looked up by index at each step, because a context added meanwhile may move the vector's
        // storage. The count was fixed at the beginning.
        IModuleContext& context = *ModuleRegistry::Instance().moduleContexts[index];
        foundation::QorviLogger::Log(fmt::format("RunActions: Module.InitAsync: Called {}: {}", index,
                                                 engine::NameOf(typeid(context))));
        context.Initialize();
        progress.OfStep(index, count).Report(1);
        return engine::Task<>();
    });
}

}  // namespace platform
