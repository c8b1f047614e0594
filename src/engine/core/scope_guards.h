#pragma once

#include <utility>

// What must be undone however a scope is left: at its end, by a failure, or because its task is ended
// halfway. What a guard refers to must outlive it.

namespace engine {

class [[nodiscard]] RaisedFlag {
public:
    explicit RaisedFlag(bool& flag) : flag(flag) { flag = true; }
    RaisedFlag(const RaisedFlag&) = delete;
    RaisedFlag& operator=(const RaisedFlag&) = delete;
    ~RaisedFlag() { flag = false; }

private:
    bool& flag;
};

// For what may be under way several times at once.
class [[nodiscard]] RaisedCount {
public:
    explicit RaisedCount(int& count) : count(count) { ++count; }
    RaisedCount(const RaisedCount&) = delete;
    RaisedCount& operator=(const RaisedCount&) = delete;
    ~RaisedCount() { --count; }

private:
    int& count;
};

// The action must not throw.
template <typename Action>
class [[nodiscard]] ScopeExit {
public:
    explicit ScopeExit(Action action) : action(std::move(action)) {}
    ScopeExit(const ScopeExit&) = delete;
    ScopeExit& operator=(const ScopeExit&) = delete;
    ~ScopeExit() { action(); }

private:
    Action action;
};

}  // namespace engine
