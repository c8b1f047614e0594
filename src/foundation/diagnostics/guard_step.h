#pragma once

#include "engine/core/tasks/task.h"

#include <concepts>
#include <string>
#include <utility>

namespace foundation {

namespace detail {

// Within a handler. A cancellation passes on.
void LogFailedStep(const std::string& name);

}  // namespace detail

// The guard for steps that wait for the player or an animation, and are slow by right: a failure is logged,
// and the flow goes on.
engine::Task<> GuardStep(std::string name, engine::Task<> step);

template <typename T>
engine::Task<T> GuardStep(std::string name, engine::Task<T> step, T failureValue) {
    try {
        co_return co_await step;
    } catch (...) {
        detail::LogFailedStep(name);
    }
    co_return failureValue;
}

// The operation makes the step, so that a failure in the making is caught too.
template <std::invocable Operation>
engine::Task<> GuardStep(std::string name, Operation operation) {
    try {
        co_await operation();
    } catch (...) {
        detail::LogFailedStep(name);
    }
}

}  // namespace foundation
