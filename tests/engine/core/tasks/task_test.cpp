/*
 * Drives coroutine tasks by hand, one virtual frame at a time, and checks when they go on, in
 * which order and how they end. A task runs at once up to its first wait; later a frame, a
 * completion or a cancellation resumes it, the last two inside the very call that sets them off.
 * Dropping a task destroys its frame and what it awaits, which several tests read from the order
 * of entries in a log.
 */
#include "engine/core/tasks/task.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/core/tasks/task_scope.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Notes in a list when it goes, to show that a task's clean-up ran.
struct Trace {
    std::vector<std::string>& list;
    std::string entry;
    ~Trace() { list.push_back(entry); }
};

class TaskTest : public testing::Test {
protected:
    // Each frame moves the time on by 0.1 seconds, and the frame counts below rest on that.
    FrameLoop loop{MakeVirtualClock(0.1)};
    std::vector<std::string> log;
};

Task<int> AddLater(int a, int b) {
    co_await NextFrame();
    co_return a + b;
}

// Takes two frames, one for each addition: 5 + 5 gives 10, then 10 + 5 gives 15.
Task<int> AddTwice(int a) {
    const int once = co_await AddLater(a, a);
    const int twice = co_await AddLater(once, a);
    co_return twice;
}

Task<> Fail() {
    co_await NextFrame();
    throw std::runtime_error("out of flour");
}

TEST_F(TaskTest, RunsAtOnceAndGoesOnFrameByFrame) {
    Task<int> task = AddTwice(5);
    EXPECT_FALSE(task.IsDone());
    loop.RunFrame();
    EXPECT_FALSE(task.IsDone());
    loop.RunFrame();
    ASSERT_TRUE(task.IsDone());
    EXPECT_EQ(task.Result(), 15);
}

TEST_F(TaskTest, TakesItsResultInBraces) {
    auto none = []() -> Task<std::optional<int>> { co_return {}; };
    auto list = []() -> Task<std::vector<int>> { co_return {1, 2}; };
    EXPECT_EQ(none().Result(), std::nullopt);
    EXPECT_EQ(list().Result(), (std::vector<int>{1, 2}));
}

TEST_F(TaskTest, FailureReachesTheAwaiter) {
    // The log is a parameter because the coroutine frame keeps those. A capture stays in the
    // lambda object, which would have to outlive the task.
    auto caller = [](std::vector<std::string>& log) -> Task<> {
        try {
            co_await Fail();
        } catch (const std::runtime_error& error) {
            log.push_back(error.what());
        }
    };
    const Task<> task = caller(log);
    loop.RunFrame();
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(log, std::vector<std::string>{"out of flour"});
}

TEST_F(TaskTest, RefusesASecondAwaiterAndAResultThatIsNotThere) {
    auto await = [](Task<int>& task) -> Task<int> { co_return co_await task; };
    Task<int> shared = AddLater(1, 2);
    Task<int> first = await(shared);
    Task<int> second = await(shared);
    EXPECT_THROW(first.Result(), std::logic_error);
    loop.RunFrame();
    EXPECT_EQ(first.Result(), 3);
    // The refused awaiter ends with its own error and does not disturb the first, which got its 3.
    ASSERT_TRUE(second.IsDone());
    EXPECT_THROW(second.Result(), std::logic_error);

    Task<int> empty;
    EXPECT_THROW(await(empty).Result(), std::logic_error);
    Task<>().Result();
}

TEST_F(TaskTest, WaitsEndInTheOrderInWhichTheyBegan) {
    auto wait = [](double seconds, std::string name, std::vector<std::string>& log) -> Task<> {
        co_await Delay(seconds);
        log.push_back(name);
        co_await NextFrame();
        log.push_back(name + " again");
    };
    const Task<> slow = wait(0.2, "slow", log);
    const Task<> quick = wait(0.1, "quick", log);
    // The first frame ends quick's delay. In the second, slow's delay is older than quick's wait
    // for the next frame, so slow comes first. The second entry of slow would need a third frame.
    loop.RunFor(0.2);
    EXPECT_EQ(log, (std::vector<std::string>{"quick", "slow", "quick again"}));
}

TEST_F(TaskTest, DelayFollowsTheTimeScale) {
    auto wait = []() -> Task<> { co_await Delay(0.5); };
    loop.SetTimeScale(0);
    const Task<> task = wait();
    loop.RunFrame();
    loop.RunFrame();
    loop.SetTimeScale(2);
    // Scaled time now moves 0.1 * 2 = 0.2 a frame: two frames give 0.4, short of 0.5, and the
    // third gives 0.6. The frames at scale 0 added nothing.
    loop.RunFrame();
    loop.RunFrame();
    EXPECT_FALSE(task.IsDone());
    loop.RunFrame();
    EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, DestroyingATaskEndsItAndWhatItAwaits) {
    auto inner = [](std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "inner"};
        co_await Delay(100);
        log.push_back("never");
    };
    auto outer = [&inner](std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "outer"};
        co_await inner(log);
    };
    {
        const Task<> task = outer(log);
        loop.RunFrame();
    }
    // The inner task was made after the outer trace, so it was destroyed before it. This frame
    // shows that neither is resumed.
    loop.RunFrame();
    EXPECT_EQ(log, (std::vector<std::string>{"inner", "outer"}));
}

TEST_F(TaskTest, ATaskThatDropsItselfEndsAtItsNextWait) {
    Task<> task;
    auto dropItself = [](Task<>& self, std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "cleaned up"};
        // This wait lets the caller store the task first. Without it the drop would hit the
        // variable while it is still empty.
        co_await NextFrame();
        // The coroutine is running here, so its frame lives on until the next wait and is
        // destroyed there.
        self = Task<>();
        log.push_back("still running");
        co_await NextFrame();
        log.push_back("never");
    };
    task = dropItself(task, log);
    loop.RunFrame();
    loop.RunFrame();
    EXPECT_EQ(log, (std::vector<std::string>{"still running", "cleaned up"}));
}

TEST_F(TaskTest, ATaskMayDropTheOneThatAwaitsIt) {
    Task<> task;
    auto inner = [](Task<>& outer, std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "inner"};
        co_await NextFrame();
        // Destroys the outer frame at once, which logs its trace, while this coroutine runs on to
        // its end. Its references lead to the test's own variables, not into the outer frame, and
        // stay good.
        outer = Task<>();
        log.push_back("dropped the outer");
    };
    auto outer = [&inner](Task<>& self, std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "outer"};
        co_await inner(self, log);
        log.push_back("never");
    };
    task = outer(task, log);
    loop.RunFrame();
    loop.RunFrame();
    EXPECT_EQ(log, (std::vector<std::string>{"outer", "dropped the outer", "inner"}));
}

TEST_F(TaskTest, ADroppedTaskStaysAsleepWhenItsOwnCleanUpEndsWhatItAwaits) {
    struct Completes {
        CompletionSource<int> source;
        ~Completes() { source.SetResult(1); }
    };
    auto inner = [](CompletionSource<int> source) -> Task<> { co_await source.Completion(); };
    auto outer = [&inner](std::vector<std::string>& log) -> Task<> {
        CompletionSource<int> source;
        Task<> waiting = inner(source);
        // Declared last, so destroyed first: its result completes the inner task while the outer
        // frame is being destroyed. The outer one awaits that task but must not be resumed any
        // more.
        const Completes completes{source};
        co_await waiting;
        log.push_back("never");
    };
    { const Task<> task = outer(log); }
    EXPECT_TRUE(log.empty());
}

TEST_F(TaskTest, CancellingResumesLinkedWaitsWithAnError) {
    CancellationSource screen;
    CancellationSource popup(screen.Token());
    auto wait = [](CancellationToken token, std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "cleaned up"};
        try {
            co_await Delay(100, token);
        } catch (const TaskCancelled&) {
            log.push_back("cancelled");
        }
    };
    const Task<> first = wait(popup.Token(), log);
    const Task<> second = wait(screen.Token(), log);
    // Resumes the waiting task inside this call, without a frame, and leaves the waits of the
    // source it is linked to alone.
    popup.Cancel();
    EXPECT_TRUE(first.IsDone());
    EXPECT_FALSE(second.IsDone());
    screen.Cancel();
    EXPECT_TRUE(second.IsDone());
    // A token that is already cancelled ends the wait at once.
    const Task<> late = wait(popup.Token(), log);
    EXPECT_TRUE(late.IsDone());
    EXPECT_EQ(log.size(), 6u);
}

TEST_F(TaskTest, ATaskMayOutliveWhatCouldCancelIt) {
    auto source = std::make_unique<CancellationSource>();
    auto linked = std::make_unique<CancellationSource>(source->Token());
    auto wait = [](CancellationSource& source) -> Task<> { co_await Delay(100, source.Token()); };
    Task<> task = wait(*source);
    // The source goes before the task that waits with its token and before the source linked to
    // it, so both have to let go afterwards.
    source.reset();
    task = Task<>();
    linked.reset();
}

TEST_F(TaskTest, ACancellationMayEndItsCallback) {
    CancellationSource source;
    std::unique_ptr<CancellationCallback> callback;
    callback = std::make_unique<CancellationCallback>(source.Token(), [&] {
        // Destroys the callback while it runs. The next line still uses the captures, so the
        // function has to live until the call returns.
        callback.reset();
        log.push_back("cancelled");
    });
    source.Cancel();
    EXPECT_EQ(log, std::vector<std::string>{"cancelled"});
}

TEST_F(TaskTest, AConditionThatFailsFailsItsTaskAlone) {
    bool isBroken = false;
    auto condition = [&isBroken] { return isBroken ? throw std::runtime_error("out of flour") : false; };
    auto waitUntil = [](std::function<bool()> condition) -> Task<> { co_await WaitUntil(condition); };
    const Task<> failing = waitUntil(condition);
    const Task<int> other = AddLater(1, 2);
    // Set only after the wait began, so the condition throws inside the frame. The other task,
    // which began later, still gets its turn.
    isBroken = true;
    loop.RunFrame();
    EXPECT_TRUE(failing.Error());
    EXPECT_TRUE(other.IsDone());
}

TEST_F(TaskTest, ACompletionMayEndItsSource) {
    auto source = std::make_unique<CompletionSource<int>>();
    auto wait = [](std::unique_ptr<CompletionSource<int>>& source) -> Task<> {
        co_await source->Completion();
        // This runs inside SetResult, so the source goes while its own method is still at work.
        source.reset();
    };
    const Task<> task = wait(source);
    source->SetResult(1);
    EXPECT_TRUE(task.IsDone());
}

TEST_F(TaskTest, ACompletionWakesEveryWaiterOnce) {
    CompletionSource<int> source;
    auto wait = [](CompletionSource<int> source, std::vector<std::string>& log) -> Task<> {
        const int result = co_await source.Completion();
        log.push_back(std::to_string(result));
    };
    const Task<> first = wait(source, log);
    { const Task<> gone = wait(source, log); }
    const Task<> second = wait(source, log);
    EXPECT_TRUE(source.SetResult(7));
    // The first result stands: this one is refused, and the late waiter below still gets 7.
    EXPECT_FALSE(source.SetResult(8));
    const Task<> late = wait(source, log);
    EXPECT_EQ(log, (std::vector<std::string>{"7", "7", "7"}));
}

TEST_F(TaskTest, WaitAllWaitsForTheSlowestAndReportsTheFailure) {
    auto wait = [](double seconds) -> Task<> { co_await Delay(seconds); };
    std::vector<Task<>> tasks;
    tasks.push_back(Fail());
    tasks.push_back(wait(0.5));
    const Task<> all = WaitAll(std::move(tasks));
    loop.RunFor(0.4);
    // Fail is over after 0.1 seconds, but the group holds its error back until the delay of 0.5
    // has ended.
    EXPECT_FALSE(all.IsDone());
    loop.RunFor(0.1);
    ASSERT_TRUE(all.IsDone());
    EXPECT_TRUE(all.Error());
}

TEST_F(TaskTest, AScopeLogsFailuresAndEndsTheRest) {
    std::string reported;
    const auto listening = Console::Listen([&](ConsoleEntry, std::string_view text) { reported += text; });
    auto wait = [](CancellationToken token, std::vector<std::string>& log) -> Task<> {
        const Trace trace{log, "ended"};
        co_await Delay(100, token);
    };
    {
        TaskScope scope("the kitchen");
        scope.Run(Fail());
        scope.Run(wait(scope.Token(), log));
        // The empty token is tied to no source, yet the scope's end stops this task as well.
        scope.Run(wait({}, log));
        scope.Run(AddLater(1, 2));
        loop.RunFrame();
        EXPECT_EQ(scope.RunningCount(), 2);
    }
    EXPECT_EQ(reported, "A task of the kitchen failed: out of flour");
    EXPECT_EQ(log, (std::vector<std::string>{"ended", "ended"}));
}

TEST_F(TaskTest, AScopeLetsGoOfWhatATaskHeldWhenItEnds) {
    auto hold = [](std::shared_ptr<int>) -> Task<> { co_await NextFrame(); };
    const auto lock = std::make_shared<int>();
    TaskScope scope("the kitchen");
    scope.Run(hold(lock));
    // One count is the test's, the other the copy in the coroutine frame. That copy goes with the
    // finished task although the scope still stands.
    EXPECT_EQ(lock.use_count(), 2);
    loop.RunFrame();
    EXPECT_EQ(lock.use_count(), 1);
}

TEST(FrameLoopTest, RunsThePhasesInOrderAndToleratesChangesMeanwhile) {
    FrameLoop loop(MakeVirtualClock());
    std::string order;
    const auto draw = loop.On(FramePhase::Draw, [&] { order += 'd'; });
    FrameSubscription added;
    FrameSubscription leaving = loop.On(FramePhase::Update, [&] {
        order += 'u';
        if (!order.ends_with("uu")) added = loop.On(FramePhase::Update, [&] { order += 'a'; });
        leaving.Cancel();
    });
    const auto input = loop.On(FramePhase::Input, [&] { order += 'i'; });
    loop.AtFrameEnd([&] { order += '.'; });
    loop.RunFrame();
    loop.RunFrame();
    // In the first frame Update drops its listener and adds another, which has to wait for the
    // next frame. The callback for the frame's end runs once, so no second dot follows.
    EXPECT_EQ(order, "iud.iad");
}

}  // namespace
}  // namespace engine
