#pragma once

#include "foundation/diagnostics/guard.h"

#include <concepts>

namespace foundation {

namespace detail {

// Within a handler. A cancellation passes on.
void LogFailedStep(CodeFamily family, const std::string& name);

}  // namespace detail

// The guard for steps that wait for the player or an animation, and are slow by right: a failure is logged,
// and the flow goes on.
template <CodeFamily family = CodeFamily::Game>
engine::Task<> GuardStep(std::string name, engine::Task<> step) {
    try {
        co_await step;
    } catch (...) {
        detail::LogFailedStep(family, name);
    }
}

template <CodeFamily family = CodeFamily::Game, typename T>
engine::Task<T> GuardStep(std::string name, engine::Task<T> step, T failureValue) {
    try {
        co_return co_await step;
    } catch (...) {
        detail::LogFailedStep(family, name);
    }
    co_return failureValue;
}

// The operation makes the step, so that a failure in the making is caught too.
template <CodeFamily family = CodeFamily::Game, std::invocable Operation>
engine::Task<> GuardStep(std::string name, Operation operation) {
    try {
        co_await operation();
    } catch (...) {
        detail::LogFailedStep(family, name);
    }
}

}  // namespace foundation
