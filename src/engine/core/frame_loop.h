#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"

#include <array>
#include <atomic>
#include <functional>
#include <memory>
#include <stdexcept>
#include <vector>

namespace engine {

// The parts of a frame, in their order. While the application is paused, none of them happens and no time of
// the loop passes; only Paused is called, for what stands in for the system: the window, its dialogs.
enum class FramePhase { Input, Update, Tasks, Tweens, Animation, Pools, Draw, Paused };
inline constexpr int framePhaseCount = 8;

// Says when frames happen.
class FrameClock {
public:
    virtual ~FrameClock() = default;
    // Waits until the next frame is due and returns the seconds since the one before.
    virtual double NextFrame() = 0;
    virtual bool IsVirtual() const { return false; }
    // Of a virtual one alone: how long its frames last from now on.
    virtual void SetStep(double seconds);
};

// The wall's time, at most `framesPerSecond` frames a second.
std::unique_ptr<FrameClock> MakeRealClock(double framesPerSecond = 60);
// Never waits: every frame is `step` seconds long. Tests and headless plays run on it.
std::unique_ptr<FrameClock> MakeVirtualClock(double step = 1.0 / 60);

using FrameSubscription = Subscription;

class FrameLoop;

namespace detail {
class FrameWaiter;

// Waiting tasks in the order in which they came.
class WaitList {
public:
    WaitList() = default;
    WaitList(const WaitList&) = delete;
    WaitList& operator=(const WaitList&) = delete;
    ~WaitList();

    void Add(FrameWaiter& waiter);
    // Resumes those whose wait is over. Who comes meanwhile is not asked before the next call.
    void ResumeDue(const FrameLoop& loop);

private:
    friend class FrameWaiter;
    FrameWaiter* first = nullptr;
    FrameWaiter* last = nullptr;
    long round = 0;
};
}  // namespace detail

// Drives everything that happens over time. One loop is current at a time: the one made last. Ends no task
// when it goes: the scopes that hold them do.
class FrameLoop {
public:
    explicit FrameLoop(std::unique_ptr<FrameClock> clock);
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;
    ~FrameLoop();

    static FrameLoop& Current() {
        if (!current) throw std::logic_error("no frame loop runs");
        return *current;
    }
    static bool HasCurrent() { return current != nullptr; }

    void RunFrame();
    // Runs frames until Stop is called.
    void Run();
    void Stop() { stopped = true; }
    // For tests and headless plays: frames for that much scaled time, or until the condition holds (false: it
    // never did). In a pause they count the clock's time.
    void RunFor(double seconds);
    bool RunUntil(const std::function<bool()>& condition, double atMostSeconds = 60);

    // Calls the action in that phase of every frame from the next call of the phase on, in order of
    // subscription.
    Subscription On(FramePhase phase, std::function<void()> action);
    // Runs the action once, after this frame's drawing (or the next frame's, between frames).
    void AtFrameEnd(std::function<void()> action) { atFrameEnd.push_back(std::move(action)); }

    // Seconds. Scaled time stands still at a time scale of 0; unscaled time is the clock's.
    double Time() const { return time; }
    double DeltaTime() const { return deltaTime; }
    double UnscaledTime() const { return unscaledTime; }
    double UnscaledDeltaTime() const { return unscaledDeltaTime; }
    double TimeScale() const { return timeScale; }
    void SetTimeScale(double scale) { timeScale = scale; }
    long FrameCount() const { return frameCount; }
    // The unscaled time and the pauses together.
    double ClockTime() const { return unscaledTime + pausedTime; }
    bool IsVirtual() const { return clock->IsVirtual(); }
    void SetStep(double seconds) { clock->SetStep(seconds); }

private:
    friend class detail::FrameWaiter;

    void RunPhase(FramePhase phase);

    static inline FrameLoop* current = nullptr;

    std::unique_ptr<FrameClock> clock;
    FrameLoop* outer;
    double time = 0, deltaTime = 0, unscaledDeltaTime = 0, timeScale = 1;
    // The clocks of a virtual time go by these, and other threads may read them.
    std::atomic<double> unscaledTime = 0, pausedTime = 0;
    long frameCount = 0;
    bool stopped = false;
    std::array<std::vector<std::weak_ptr<std::function<void()>>>, framePhaseCount> actions;
    std::vector<std::function<void()>> atFrameEnd;
    detail::WaitList waiting;
};

namespace detail {

// A wait that is asked once a frame, in the task phase, whether it is over.
class FrameWaiter : public Waiter {
public:
    using Waiter::Waiter;
    ~FrameWaiter() override { Withdraw(); }

    template <typename Promise>
    void await_suspend(std::coroutine_handle<Promise> awaiting) {
        if (Suspend(awaiting)) FrameLoop::Current().waiting.Add(*this);
    }

protected:
    friend class WaitList;
    void Withdraw() final {
        if (!list) return;
        (previous ? previous->next : list->first) = next;
        (next ? next->previous : list->last) = previous;
        list = nullptr;
    }
    // Asked once a frame; the wait goes on until it says yes.
    virtual bool IsOver(const FrameLoop& loop) = 0;

private:
    WaitList* list = nullptr;
    FrameWaiter* previous = nullptr;
    FrameWaiter* next = nullptr;
    long round = 0;  // of the list, when it came
};

inline void WaitList::Add(FrameWaiter& waiter) {
    waiter.list = this;
    waiter.round = round;
    waiter.previous = last;
    waiter.next = nullptr;
    (last ? last->next : first) = &waiter;
    last = &waiter;
}

}  // namespace detail

// co_await NextFrame(); goes on in the task phase of the next frame (of this one, before that phase).
class NextFrame final : public detail::FrameWaiter {
public:
    explicit NextFrame(CancellationToken token = {}) : FrameWaiter(std::move(token)) {}
    bool await_ready() const { return IsCancelled(); }
    void await_resume() const { ThrowIfCancelled(); }

private:
    bool IsOver(const FrameLoop&) override { return true; }
};

// co_await Delay(0.3); waits that many seconds of scaled time, and at least as long as NextFrame.
class Delay final : public detail::FrameWaiter {
public:
    explicit Delay(double seconds, CancellationToken token = {})
        : FrameWaiter(std::move(token)), end(FrameLoop::Current().Time() + seconds) {}
    bool await_ready() const { return IsCancelled(); }
    void await_resume() const { ThrowIfCancelled(); }

private:
    bool IsOver(const FrameLoop& loop) override { return loop.Time() >= end - 1e-9; }

    double end;
};

// The same in unscaled time.
class UnscaledDelay final : public detail::FrameWaiter {
public:
    explicit UnscaledDelay(double seconds, CancellationToken token = {})
        : FrameWaiter(std::move(token)), end(FrameLoop::Current().UnscaledTime() + seconds) {}
    bool await_ready() const { return IsCancelled(); }
    void await_resume() const { ThrowIfCancelled(); }

private:
    bool IsOver(const FrameLoop& loop) override { return loop.UnscaledTime() >= end - 1e-9; }

    double end;
};

// co_await WaitUntil([&] { return ready; }); goes on at once when the condition holds already, otherwise it
// is asked once a frame. What the condition throws, the wait throws.
class WaitUntil final : public detail::FrameWaiter {
public:
    explicit WaitUntil(std::function<bool()> condition, CancellationToken token = {})
        : FrameWaiter(std::move(token)), condition(std::move(condition)) {}
    bool await_ready() const { return IsCancelled() || condition(); }
    void await_resume() const {
        ThrowIfCancelled();
        if (error) std::rethrow_exception(error);
    }

private:
    bool IsOver(const FrameLoop&) override {
        try {
            return condition();
        } catch (...) {
            error = std::current_exception();
            return true;
        }
    }

    std::function<bool()> condition;
    std::exception_ptr error;
};

}  // namespace engine
