#pragma once

#include "engine/core/counted.h"
#include "engine/core/tasks/cancellation.h"

#include <coroutine>
#include <exception>
#include <optional>
#include <stdexcept>
#include <type_traits>
#include <utility>

// Awaitable operations. A coroutine that returns Task<T> starts at once, on the caller's stack, and the Task
// owns it: destroying the Task of an operation that still waits ends the operation there (its destructors
// run). Destroying the Task from inside the running operation ends it at its next wait. Everything stays on
// one thread.
//
// A waiting coroutine has its parameters, but not what they refer to, nor its lambda's captures. So pass them
// by value, and never make a capturing lambda a coroutine unless it is named and outlives the task.

namespace engine {

template <typename T>
class Task;

namespace detail {

class TaskPromiseBase {
public:
    std::suspend_never initial_suspend() const noexcept { return {}; }

    struct FinalAwaiter {
        bool await_ready() const noexcept { return false; }
        template <typename Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> finished) const noexcept {
            TaskPromiseBase& promise = finished.promise();
            promise.waiting = true;
            promise.running.reset();
            if (promise.abandoned) {
                finished.destroy();
                return std::noop_coroutine();
            }
            if (!promise.awaiter) return std::noop_coroutine();
            promise.awaiter->waiting = false;
            promise.Unlink();
            return promise.continuation;
        }
        void await_resume() const noexcept {}
    };
    FinalAwaiter final_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { error = std::current_exception(); }

    TaskPromiseBase() = default;
    TaskPromiseBase(const TaskPromiseBase&) = delete;
    TaskPromiseBase& operator=(const TaskPromiseBase&) = delete;
    ~TaskPromiseBase() { Unlink(); }

    // Neither wakes the other any more.
    void Unlink() noexcept {
        if (awaited) std::exchange(awaited, nullptr)->awaiter = nullptr;
        if (awaiter) std::exchange(awaiter, nullptr)->awaited = nullptr;
    }

    std::coroutine_handle<> continuation;  // of the awaiter
    TaskPromiseBase* awaiter = nullptr;
    TaskPromiseBase* awaited = nullptr;
    std::exception_ptr error;
    bool waiting = false;    // suspended, so its frame may be destroyed
    bool abandoned = false;  // its Task went while it ran: it ends at its next wait
    std::optional<Counted<TaskPromiseBase>> running{std::in_place};
};

}  // namespace detail

// Those of the whole process that have begun and not ended.
inline int RunningTaskCount() {
    return Counted<detail::TaskPromiseBase>::Count();
}

// The base of everything that a task can wait for. A derived class registers itself somewhere in its
// await_suspend; whoever ends the wait takes it out there and calls Resume, once. Its destructor takes it out
// too.
class Waiter : detail::CancellationNode {
public:
    explicit Waiter(CancellationToken token = {}) : token(std::move(token)) {}
    ~Waiter() override { Leave(); }

protected:
    // Returns false when the task was abandoned meanwhile and is gone: touch nothing any more.
    template <typename Promise>
    bool Suspend(std::coroutine_handle<Promise> awaiting) {
        promise = &awaiting.promise();
        if (promise->abandoned) {
            promise->waiting = true;
            awaiting.destroy();
            return false;
        }
        promise->waiting = true;
        handle = awaiting;
        if (token.state) Join(*token.state);
        return true;
    }
    void Resume() {
        Leave();
        promise->waiting = false;
        handle.resume();
    }
    bool IsCancelled() const { return token.IsCancelled(); }
    void ThrowIfCancelled() const { token.ThrowIfCancelled(); }
    // Takes the waiter out of where it registered, before a cancellation resumes it.
    virtual void Withdraw() = 0;

private:
    void OnCancelled() override {
        Withdraw();
        Resume();
    }

    CancellationToken token;
    detail::TaskPromiseBase* promise = nullptr;
    std::coroutine_handle<> handle;
};

namespace detail {

template <typename T>
class TaskPromise final : public TaskPromiseBase {
public:
    Task<T> get_return_object() noexcept;
    // The default is for `co_return {};`.
    template <typename U = T>
    void return_value(U&& result) {
        value.emplace(std::forward<U>(result));
    }
    T Take() {
        if (error) std::rethrow_exception(error);
        return std::move(*value);
    }

private:
    std::optional<T> value;
};

template <>
class TaskPromise<void> final : public TaskPromiseBase {
public:
    Task<void> get_return_object() noexcept;
    void return_void() const noexcept {}
    void Take() const {
        if (error) std::rethrow_exception(error);
    }
};

}  // namespace detail

template <typename T = void>
class [[nodiscard]] Task {
    struct Awaiter;

public:
    using promise_type = detail::TaskPromise<T>;

    Task() = default;
    explicit Task(std::coroutine_handle<promise_type> handle) : handle(handle) {}
    Task(Task&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Task& operator=(Task&& other) noexcept {
        if (this != &other) {
            Drop();
            handle = std::exchange(other.handle, {});
        }
        return *this;
    }
    ~Task() { Drop(); }

    // True once it ended, well or not. An empty Task is done.
    bool IsDone() const { return !handle || handle.done(); }
    // Its result after the end; throws what the operation failed with.
    T Result() { return Take(handle); }
    // What it failed with, or none.
    std::exception_ptr Error() const { return handle && handle.done() ? handle.promise().error : nullptr; }

    // The result is moved out, so a second awaiter is refused: share a CompletionSource instead. If this Task
    // goes while it is awaited, the awaiter sleeps until its own end.
    Awaiter operator co_await() noexcept { return Awaiter(handle); }

private:
    struct Awaiter {
        explicit Awaiter(std::coroutine_handle<promise_type> awaited) : awaited(awaited) {}

        std::coroutine_handle<promise_type> awaited;

        bool await_ready() const {
            if (!awaited || awaited.done()) return true;
            if (awaited.promise().awaiter) throw std::logic_error("the task is awaited already");
            return false;
        }
        template <typename Promise>
        void await_suspend(std::coroutine_handle<Promise> awaiting) noexcept {
            detail::TaskPromiseBase& outer = awaiting.promise();
            outer.waiting = true;
            if (outer.abandoned) {
                awaiting.destroy();
                return;
            }
            awaited.promise().continuation = awaiting;
            awaited.promise().awaiter = &outer;
            outer.awaited = &awaited.promise();
        }
        T await_resume() { return Take(awaited); }
    };

    static T Take(std::coroutine_handle<promise_type> ended) {
        if constexpr (std::is_void_v<T>) {
            if (!ended) return;
        }
        if (!ended || !ended.done()) throw std::logic_error("the task has no result");
        return ended.promise().Take();
    }

    void Drop() noexcept {
        if (!handle) return;
        const auto dropped = std::exchange(handle, {});
        detail::TaskPromiseBase& promise = dropped.promise();
        // Before its locals go: one of their destructors may complete what it awaits.
        promise.Unlink();
        if (promise.waiting) {
            dropped.destroy();
        } else {
            promise.abandoned = true;
        }
    }

    std::coroutine_handle<promise_type> handle;
};

template <typename T>
Task<T> detail::TaskPromise<T>::get_return_object() noexcept {
    return Task<T>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}

inline Task<void> detail::TaskPromise<void>::get_return_object() noexcept {
    return Task<void>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}

}  // namespace engine
