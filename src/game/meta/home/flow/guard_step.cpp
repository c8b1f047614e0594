#include "game/meta/home/flow/guard_step.h"

#include "foundation/diagnostics/guard.h"

namespace game {

// Within a handler. A cancellation passes on.
static void LogFailedStep(const std::string& name) {
    foundation::Guard(name, [] { throw; });
}

engine::Task<> GuardStep(std::string name, engine::Task<> step) {
    try {
        co_await step;
    } catch (...) {
        LogFailedStep(name);
    }
}

engine::Task<ResultsOfFlow> GuardStep(std::string name, engine::Task<ResultsOfFlow> step) {
    try {
        co_return co_await step;
    } catch (...) {
        LogFailedStep(name);
    }
    co_return ResultsOfFlow::Normal;
}

}  // namespace game
