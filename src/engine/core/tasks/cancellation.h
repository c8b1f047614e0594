#pragma once

#include <exception>
#include <functional>
#include <memory>

namespace engine {

// What a cancelled wait resumes with. Let it pass: whoever started the task expects it.
class TaskCancelled : public std::exception {
public:
    const char* what() const noexcept override { return "the task was cancelled"; }
};

namespace detail {

struct CancellationState;

// A place in the list of things that a cancellation wakes. A derived class leaves the list in its destructor,
// while it still holds what keeps the state alive.
class CancellationNode {
public:
    CancellationNode() = default;
    CancellationNode(const CancellationNode&) = delete;
    CancellationNode& operator=(const CancellationNode&) = delete;
    virtual ~CancellationNode() = default;

    void Join(CancellationState& state);
    void Leave() {
        if (state) Unlink();
    }

protected:
    virtual void OnCancelled() = 0;

private:
    friend struct CancellationState;
    void Unlink();

    CancellationState* state = nullptr;
    CancellationNode* previous = nullptr;
    CancellationNode* next = nullptr;
};

}  // namespace detail

// Tells an operation that nobody wants its result any more. An empty token is never cancelled. Cheap to copy.
class CancellationToken {
public:
    CancellationToken() = default;

    bool IsCancelled() const { return state && IsCancelled(*state); }
    // For loops that do not wait: throws TaskCancelled once the token is cancelled.
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw TaskCancelled();
    }

private:
    friend class CancellationSource;
    friend class CancellationCallback;
    friend class Waiter;
    explicit CancellationToken(std::shared_ptr<detail::CancellationState> state) : state(std::move(state)) {}
    static bool IsCancelled(const detail::CancellationState& state);

    std::shared_ptr<detail::CancellationState> state;
};

// Cancels the waits that hold its token, inside the call. A source made from a token is cancelled with it.
// Destroying a source cancels nothing.
class CancellationSource {
public:
    CancellationSource();
    explicit CancellationSource(const CancellationToken& parent);
    CancellationSource(CancellationSource&&) noexcept = default;
    CancellationSource& operator=(CancellationSource&&) noexcept = default;
    ~CancellationSource();

    CancellationToken Token() const { return CancellationToken(state); }
    bool IsCancelled() const { return Token().IsCancelled(); }
    void Cancel();

private:
    std::shared_ptr<detail::CancellationState> state;
};

// Runs an action when the token is cancelled (at once, if it already is), unless this object went first.
class CancellationCallback final : detail::CancellationNode {
public:
    CancellationCallback(const CancellationToken& token, std::function<void()> action);
    ~CancellationCallback() override { Leave(); }

private:
    void OnCancelled() override;

    std::shared_ptr<detail::CancellationState> keepAlive;
    std::function<void()> action;
};

}  // namespace engine
