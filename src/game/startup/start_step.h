#pragma once

#include "foundation/diagnostics/guard.h"

#include <string>

namespace game {

// One step of the start that may take long, as when it waits for the player. Its failure is logged, and the
// next step follows. The operation makes the task, so that a failure in the making is caught too.
template <typename Operation>
engine::Task<> StartStep(std::string name, Operation operation) {
    try {
        co_await operation();
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (...) {
        foundation::detail::LogFailure(foundation::CodeFamily::Game, name, std::current_exception());
    }
}

}  // namespace game
