/*
 * Checks waits on groups of tasks, with timeouts, on pool work and across a pause. A task whose
 * wait ends early is not ended with it: it goes on in the keeper scope, and a failure that comes
 * later is logged. The ended counter shows that such tasks really ran to their end.
 */
#include "engine/core/tasks/waits.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"

#include <thread>

#include <gmock/gmock.h>

namespace engine {
namespace {

class WaitsTest : public testing::Test {
protected:
    Task<int> Answer(double seconds, int answer) {
        co_await Delay(seconds);
        ++ended;
        if (answer < 0) throw std::runtime_error("no answer");
        co_return answer;
    }

    FrameLoop loop{MakeVirtualClock(0.25)};
    int ended = 0;
    TaskScope keeper{"keeper"};
};

TEST_F(WaitsTest, AllResultsComeInOrderAndAFailureOnlyAfterAll) {
    auto both = WaitAll(Answer(2, 7), Answer(1, 8));
    std::vector<Task<int>> tasks;
    tasks.push_back(Answer(1, -1));
    tasks.push_back(Answer(2, 1));
    auto failing = WaitAll(std::move(tasks));
    loop.RunFor(1.5);
    EXPECT_FALSE(failing.IsDone());
    loop.RunFor(0.5);
    EXPECT_EQ(both.Result(), std::tuple(7, 8));
    EXPECT_THROW(failing.Result(), std::runtime_error);
}

TEST_F(WaitsTest, ATaskRunsOnAfterItsWaitEnded) {
    std::string logged;
    const Subscription listening =
        Console::Listen([&](ConsoleEntry, std::string_view text) { logged += text; });
    CancellationSource source;
    auto quick = WithTimeout(Answer(1, 7), 2, keeper);
    auto failing = WithTimeout(Answer(1, -1), 2, keeper);
    // Times out at 2 seconds and fails at 3: the wait gives an empty result, and the error is
    // logged only then.
    auto slow = WithTimeout(Answer(3, -1), 2, keeper);
    auto cancelled = WithTimeout(Answer(3, 7), 2, keeper, source.Token());
    // For a task without a value the result tells whether it ended in time.
    auto plain = WithTimeout(WaitAll(std::vector<Task<>>()), 2, keeper);
    source.Cancel();
    EXPECT_THROW(cancelled.Result(), TaskCancelled);
    EXPECT_TRUE(plain.Result());
    loop.RunFor(2);
    EXPECT_EQ(quick.Result(), 7);
    EXPECT_THROW(failing.Result(), std::runtime_error);
    EXPECT_EQ(slow.Result(), std::nullopt);
    EXPECT_EQ(logged, "");
    loop.RunFor(1);
    // All four answers ran to their end, the cancelled and the late one included.
    EXPECT_EQ(ended, 4);
    EXPECT_THAT(logged, testing::HasSubstr("no answer"));
}

TEST_F(WaitsTest, WorkOnThePoolTakesOneVirtualFrame) {
    auto where = RunOnPool([] { return std::this_thread::get_id(); });
    auto failing = RunOnPool([] { throw std::runtime_error("disk full"); });
    EXPECT_FALSE(where.IsDone());
    // The virtual frame waits for the pool, so the outcome doesn't hang on the machine's speed.
    loop.RunFrame();
    EXPECT_NE(where.Result(), std::this_thread::get_id());
    EXPECT_THROW(failing.Result(), std::runtime_error);
}

TEST_F(WaitsTest, WorkOnThePoolHoldsUpNoRealFrame) {
    FrameLoop real(MakeRealClock(1000));
    std::atomic<bool> mayEnd = false;
    auto work = RunOnPool([&] { mayEnd.wait(false); });
    // If this frame waited for the pool it would never return, since the work ends only after
    // mayEnd is set below.
    real.RunFrame();
    EXPECT_FALSE(work.IsDone());
    mayEnd = true;
    mayEnd.notify_one();
    EXPECT_TRUE(real.RunUntil([&] { return work.IsDone(); }));
}

TEST_F(WaitsTest, InAPauseOnlyTheClocksGoOn) {
    const VirtualTime time{Moment()};
    int pausedFrames = 0;
    const Subscription system = loop.On(FramePhase::Paused, [&] { ++pausedFrames; });
    auto answer = Answer(1, 7);
    Application::SetPaused(true);
    loop.RunFor(60);
    Application::SetPaused(false);
    EXPECT_EQ(Clock::UtcNow(), Moment() + std::chrono::seconds(60));
    loop.RunFor(0.75);
    EXPECT_FALSE(answer.IsDone());
    EXPECT_EQ(loop.UnscaledTime(), 0.75);
    // 60 / 0.25 = 240 paused frames. The answer's delay and the unscaled time counted only the
    // 0.75 seconds after the pause.
    EXPECT_EQ(pausedFrames, 240);
}

}  // namespace
}  // namespace engine
