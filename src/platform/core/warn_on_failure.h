#pragma once

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <exception>
#include <string>
#include <string_view>

namespace platform {

// For a failure that the game lives with: its text is a warning, after the prefix. False when it failed.
template <typename Operation>
bool WarnOnFailure(std::string_view prefix, Operation&& operation) {
    try {
        operation();
        return true;
    } catch (...) {
        foundation::QorviLogger::LogWarning(std::string(prefix) + engine::Describe(std::current_exception()));
        return false;
    }
}

}  // namespace platform
