#pragma once

#include "engine/core/tasks/task.h"

#include <exception>
#include <memory>
#include <optional>
#include <vector>

namespace engine {

// Lets a task wait for something that another part of the program reports. Completing it resumes the waiters
// inside the call; only the first completion counts. Waiters outlive the source safely, but if it goes
// without completing they wait until their own scope ends.
template <typename T>
class CompletionSource {
    struct State;

public:
    class Wait;

    CompletionSource() : state(std::make_shared<State>()) {}

    // False when it had completed before.
    bool SetResult(T result) { return Complete(std::move(result), nullptr); }
    bool SetError(std::exception_ptr error) { return Complete(std::nullopt, std::move(error)); }
    bool IsComplete() const { return state->complete; }

    // co_await source.Completion(); any number of tasks may wait, and each gets a copy of the result.
    Wait Completion(CancellationToken token = {}) const { return Wait(state, std::move(token)); }

    class Wait final : public Waiter {
    public:
        Wait(std::shared_ptr<State> state, CancellationToken token)
            : Waiter(std::move(token)), state(std::move(state)) {}
        ~Wait() override { Withdraw(); }

        bool await_ready() const { return state->complete || IsCancelled(); }
        template <typename Promise>
        void await_suspend(std::coroutine_handle<Promise> awaiting) {
            if (Suspend(awaiting)) state->waiters.push_back(this);
        }
        T await_resume() const {
            if (!state->complete) ThrowIfCancelled();
            if (state->error) std::rethrow_exception(state->error);
            return *state->result;
        }

    private:
        friend State;
        void Withdraw() override { std::erase(state->waiters, this); }

        std::shared_ptr<State> state;
    };

private:
    struct State {
        bool complete = false;
        std::optional<T> result;
        std::exception_ptr error;
        std::vector<Wait*> waiters;

        bool Complete(std::optional<T> newResult, std::exception_ptr newError) {
            if (complete) return false;
            complete = true;
            result = std::move(newResult);
            error = std::move(newError);
            // A resumed task may end others that wait here, so always take the first that is left.
            while (!waiters.empty()) {
                Wait* waiter = waiters.front();
                waiters.erase(waiters.begin());
                waiter->Resume();
            }
            return true;
        }
    };

    bool Complete(std::optional<T> result, std::exception_ptr error) {
        // A waiter may end this source.
        const std::shared_ptr<State> alive = state;
        return alive->Complete(std::move(result), std::move(error));
    }

    std::shared_ptr<State> state;
};

}  // namespace engine
