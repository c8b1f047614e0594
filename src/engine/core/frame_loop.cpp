/*
 * Drives the game frame by frame. Each frame asks the clock how much time has passed, advances the
 * loop's times and runs the phases in order, resuming waiting tasks at the start of the Tasks
 * phase. While the application is paused, only the Paused phase runs and only pausedTime grows.
 * The newest loop is the current one and gives way to the one before it when destroyed, so loops
 * must be destroyed in reverse order of their making.
 */
#include "engine/core/frame_loop.h"

#include "engine/core/application.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace engine {
namespace {

// After a long stop (a suspended window, a debugger) the game goes on where it was instead of leaping ahead.
constexpr double longestFrame = 1.0 / 3;

class RealClock final : public FrameClock {
public:
    explicit RealClock(double framesPerSecond) : shortest(1 / framesPerSecond), previous(Clock::now()) {}

    double NextFrame() override {
        // At 60 frames per second, a frame with 10 ms of work sleeps about 6.7 ms more. One that
        // took 30 ms doesn't sleep, and the lost time isn't made up, since the next wait counts
        // from now.
        std::this_thread::sleep_until(previous + std::chrono::duration_cast<Clock::duration>(shortest));
        const auto now = Clock::now();
        const std::chrono::duration<double> passed = now - previous;
        previous = now;
        return passed.count();
    }

private:
    using Clock = std::chrono::steady_clock;
    std::chrono::duration<double> shortest;
    Clock::time_point previous;
};

class VirtualClock final : public FrameClock {
public:
    explicit VirtualClock(double step) : step(step) {}
    double NextFrame() override { return step; }
    bool IsVirtual() const override { return true; }
    void SetStep(double seconds) override { step = seconds; }

private:
    double step;
};

}  // namespace

void FrameClock::SetStep(double) {
    throw std::logic_error("only frames of a virtual time last as long as they are told");
}

std::unique_ptr<FrameClock> MakeRealClock(double framesPerSecond) {
    return std::make_unique<RealClock>(framesPerSecond);
}

std::unique_ptr<FrameClock> MakeVirtualClock(double step) {
    return std::make_unique<VirtualClock>(step);
}

namespace detail {

WaitList::~WaitList() {
    // Relies on Withdraw taking the waiter off the list; that is what ends the loop.
    while (first)
        first->Withdraw();
}

void WaitList::ResumeDue(const FrameLoop& loop) {
    // The round moves on before the loop, so a waiter added again below belongs to the next one
    // and isn't met twice in a frame.
    const long due = round++;
    // A resumed task may end others that wait here, so always take the first that is left.
    while (first && first->round <= due) {
        FrameWaiter& waiter = *first;
        // Taken off before it resumes, because the resumed task may destroy the waiter; it isn't
        // touched afterwards.
        waiter.Withdraw();
        if (waiter.IsOver(loop)) {
            waiter.Resume();
        } else {
            Add(waiter);
        }
    }
}

}  // namespace detail

FrameLoop::FrameLoop(std::unique_ptr<FrameClock> clock) : clock(std::move(clock)), outer(current) {
    current = this;
}

FrameLoop::~FrameLoop() {
    current = outer;
}

void FrameLoop::RunFrame() {
    const double passed = clock->NextFrame();
    if (Application::IsPaused()) {
        pausedTime += passed;
        RunPhase(FramePhase::Paused);
        return;
    }
    unscaledDeltaTime = passed;
    unscaledTime += unscaledDeltaTime;
    // Only the scaled time is capped: a frame of 2 s at a timeScale of 0.5 advances it by 1/6 s,
    // but unscaledTime by the full 2 s.
    deltaTime = std::min(unscaledDeltaTime, longestFrame) * timeScale;
    time += deltaTime;
    ++frameCount;
    for (int phase = 0; phase <= static_cast<int>(FramePhase::Draw); ++phase)
        RunPhase(static_cast<FramePhase>(phase));

    // The list is emptied first, so an action that adds another doesn't change the one being
    // walked; the new one waits for the next frame.
    const auto ending = std::exchange(atFrameEnd, {});
    for (const auto& action : ending)
        action();
}

void FrameLoop::Run() {
    // A stop asked for before this call is forgotten. One asked for during a frame takes effect
    // when that frame is over.
    stopped = false;
    while (!stopped)
        RunFrame();
}

void FrameLoop::RunFor(double seconds) {
    // The small allowance absorbs rounding: ten steps of 0.1 add up to slightly less than 1 and
    // would otherwise bring an eleventh frame.
    const double end = time + pausedTime + seconds - 1e-9;
    while (time + pausedTime < end)
        RunFrame();
}

bool FrameLoop::RunUntil(const std::function<bool()>& condition, double atMostSeconds) {
    const double end = ClockTime() + atMostSeconds;
    // The condition is tested before the time, so it still counts when it comes true in the last
    // frame. With no time given it is tested once and no frame runs.
    while (!condition()) {
        if (ClockTime() >= end) return false;
        RunFrame();
    }
    return true;
}

// The loop keeps only a weak reference; the Subscription owns the action, and dropping it ends the
// calls.
Subscription FrameLoop::On(FramePhase phase, std::function<void()> action) {
    auto shared = std::make_shared<std::function<void()>>(std::move(action));
    actions[static_cast<int>(phase)].push_back(shared);
    return Subscription(std::move(shared));
}

void FrameLoop::RunPhase(FramePhase phase) {
    if (phase == FramePhase::Tasks) waiting.ResumeDue(*this);
    auto& subscribed = actions[static_cast<int>(phase)];
    // By index and up to the length at the start: an action may subscribe others, which begin next time.
    const size_t count = subscribed.size();
    for (size_t i = 0; i < count; ++i) {
        // The lock keeps an action alive while it runs, even if it drops its own subscription.
        if (const auto action = subscribed[i].lock()) (*action)();
    }
    // Ended actions are removed only after the walk, since removing them earlier would shift the
    // indices.
    std::erase_if(subscribed, [](const auto& action) { return action.expired(); });
}

}  // namespace engine
