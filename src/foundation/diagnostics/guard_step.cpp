#include "foundation/diagnostics/guard_step.h"

#include "foundation/diagnostics/guard.h"

namespace foundation {

void detail::LogFailedStep(const std::string& name) {
    Guard(name, [] { throw; });
}

engine::Task<> GuardStep(std::string name, engine::Task<> step) {
    try {
        co_await step;
    } catch (...) {
        detail::LogFailedStep(name);
    }
}

}  // namespace foundation
