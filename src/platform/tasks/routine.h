#pragma once

#include "engine/core/tasks/task.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <variant>
#include <vector>

namespace platform {

class IEnumerable;
class Routine;

// Of scaled time.
struct WaitForSeconds {
    double seconds = 0;
};

// A request that is under way, or any other task of the engine: who yields it waits for its end, and keeps it
// for its result.
class WebRequestEnumerator {
public:
    template <typename T>
    WebRequestEnumerator(const engine::Task<T>& request) : isDone([&request] { return request.IsDone(); }) {}

    bool MoveNext() const { return !isDone(); }

private:
    std::function<bool()> isDone;
};

// What a routine waits for. `co_yield {}` only asks to go on at the next opportunity.
using Yield =
    std::variant<std::monostate, WaitForSeconds, Routine, std::shared_ptr<IEnumerable>, WebRequestEnumerator>;

// A coroutine that does nothing by itself: whoever holds it advances it from one co_yield to the next. Copies
// are the same routine.
class Routine {
public:
    struct promise_type;

    Routine() = default;
    explicit operator bool() const { return frame != nullptr; }
    bool operator==(const Routine&) const = default;

    // False once it has finished. Throws what it fails with, which also finishes it.
    bool MoveNext() const;
    // What it yielded last.
    const Yield& Current() const;

private:
    std::shared_ptr<promise_type> frame;
};

struct Routine::promise_type {
    Routine get_return_object();
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    std::suspend_always yield_value(Yield value) {
        current = std::move(value);
        return {};
    }
    void return_void() const noexcept {}
    void unhandled_exception() noexcept { error = std::current_exception(); }

    Yield current;
    std::exception_ptr error;
};

// Something that is done by a routine. It must outlive the routines that it gives.
class IEnumerable {
public:
    virtual ~IEnumerable() = default;
    virtual Routine GetEnumerator() = 0;
};

// Runs a routine and those that it yields, each to its end before the one that yielded it goes on.
class RoutineStack {
public:
    explicit RoutineStack(Routine routine) : entries{{std::move(routine)}} {}

    bool IsEmpty() const { return entries.empty(); }
    // Advances the innermost by one yield. Gives what that yielded; nothing when it has finished.
    const Yield* Step();

private:
    struct Entry {
        Routine routine;
        std::shared_ptr<IEnumerable> source{};
    };

    void Follow(const Yield& yielded);

    std::vector<Entry> entries;
};

}  // namespace platform
