#pragma once

#include "platform/core/module_guard.h"

#include <functional>
#include <utility>

namespace platform {

// Runs an action when its scope is left, however that happens. Either action may be empty.
class [[nodiscard]] DisposeGuard {
public:
    explicit DisposeGuard(std::function<void()> end) : end(std::move(end)) {}
    DisposeGuard(const std::function<void()>& start, std::function<void()> end) : end(std::move(end)) {
        if (start) start();
    }
    DisposeGuard(const DisposeGuard&) = delete;
    DisposeGuard& operator=(const DisposeGuard&) = delete;
    ~DisposeGuard() {
        if (!isDisposed) Dispose();
    }

    // Runs the end action now, at each call, in place of the scope's end. Its failure is logged.
    void Dispose() {
        isDisposed = true;
        if (end) ModuleGuard("DisposeGuard.Dispose", end);
    }

private:
    std::function<void()> end;
    bool isDisposed = false;
};

}  // namespace platform
