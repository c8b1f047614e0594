/*
 * Tests of the task manager, its runner and the sets of routines. The helpers append letters to
 * one string, so its order shows what ran and when. Yielding writes its letter before each yield
 * and a full stop at its end, which makes a routine that stopped midway easy to tell from a
 * finished one. The frame loop decides when waiting work goes on.
 */
#include "platform/tasks/task_manager.h"

#include "platform/tasks/tasks.h"
#include "support/platform_fixture.h"

#include <thread>

namespace platform {
namespace {

class TaskManagerTest : public PlatformTest {
protected:
    std::function<void()> Noting(char what) {
        return [this, what] { done += what; };
    }
    Routine Yielding(char name, int times) {
        for (int i = 0; i < times; ++i) {
            done += name;
            co_yield {};
        }
        done += '.';
    }
    // The step that ends the routine counts too, hence the start at 1: Yielding with two yields
    // takes three steps.
    static int StepsOf(const Routine& routine) {
        int steps = 1;
        while (routine.MoveNext())
            ++steps;
        return steps;
    }

    std::string done;
};

TEST_F(TaskManagerTest, WorkFromAnotherThreadRunsInTheNextFrameInItsOrderWhateverFails) {
    // Makes the runner on the test's own thread before the other thread hands in work.
    TaskRunner::Instance();
    std::jthread([this] {
        // Noting only builds the function here; the string is changed when the main thread runs
        // it.
        TaskManager::ExecuteOnMainThread(Noting('a'));
        TaskManager::ExecuteOnMainThread([] { throw std::runtime_error("broken"); });
        TaskManager::ExecuteOnMainThread(nullptr);
        TaskManager::ExecuteOnMainThread(Noting('b'));
    }).join();
    TaskManager::ExecuteOnMainThread(Noting('m'));
    EXPECT_EQ(done, "m");
    loop.RunFrame();
    EXPECT_EQ(done, "mab");
    EXPECT_EQ(TimesLogged("FrameTask.Update Exception"), 1);
}

TEST_F(TaskManagerTest, DelaysCountFramesAndScaledTime) {
    // At half speed one scaled second takes two real ones. A delay of 0 frames runs at once,
    // within the call.
    loop.SetTimeScale(0.5);
    TaskManager::DoSecondsAfter(Noting('s'), 1);
    TaskManager::DoNextFrame(Noting('2'), 2);
    TaskManager::DoNextFrame(Noting('1'));
    TaskManager::DoNextFrame(Noting('0'), 0);
    EXPECT_EQ(done, "0");
    loop.RunFrame();
    EXPECT_EQ(done, "01");
    loop.RunUntil([&] { return done == "012s"; });
    EXPECT_NEAR(loop.UnscaledTime(), 2, 0.02);
}

TEST_F(TaskManagerTest, NothingRunsOnARunnerThatIsOffOrDestroyed) {
    TaskManager::DoNextFrame([] { TaskRunner::Instance().Destroy(); });
    TaskManager::DoNextFrame(Noting('x'), 2);
    loop.RunFor(0.1);
    // The first runner is gone, so Instance() gives another, which is then switched off. A refused
    // routine does not run even to its first yield.
    TaskRunner::Instance().Runner().enabled = false;
    EXPECT_FALSE(TaskManager::StartRoutine(Yielding('y', 1)));
    EXPECT_EQ(done, "");
    EXPECT_EQ(TimesLogged("Run Failed"), 1);
}

TEST_F(TaskManagerTest, ManagedRoutinesGoOnWhereTheyWerePaused) {
    TaskRunner::Instance().RunManaged(Yielding('a', 4));
    loop.RunUntil([&] { return done == "aa"; });
    TaskRunner::Instance().PauseManaged();
    loop.RunFor(1);
    EXPECT_EQ(done, "aa");
    TaskRunner::Instance().ResumeManaged();
    loop.RunFor(1);
    EXPECT_EQ(done, "aaaa.");
}

TEST_F(TaskManagerTest, SetsRunTheirRoutinesOneAfterAnotherOrInTurns) {
    SerialTasks serial;
    const auto completing = serial.OnComplete().Add(Noting('!'));
    serial.Add(Yielding('a', 2));
    serial.Add(Yielding('b', 1));
    // The members take 3 and 2 steps, and the set needs one more to end. In parallel it is 2 and
    // 2, and again one more.
    EXPECT_EQ(StepsOf(serial.GetEnumerator()), 6);
    EXPECT_EQ(std::exchange(done, ""), "aa.b.!");

    ParallelTasks parallel;
    parallel.Add(Yielding('a', 1));
    parallel.Add(Yielding('b', 1));
    EXPECT_EQ(StepsOf(parallel.GetEnumerator()), 5);
    EXPECT_EQ(done, "ab..");
}

TEST_F(TaskManagerTest, ARoutineWaitsForWhatItYields) {
    const auto slow = []() -> engine::Task<> { co_await engine::Delay(1); };
    // The routine uses the captures of this lambda while it runs, so the lambda must outlive it
    // and is kept in a variable.
    const auto outer = [&]() -> Routine {
        const auto set = std::make_shared<SerialTasks>();
        set->Add(std::make_shared<FuncTask>(Noting('f')));
        co_yield Yielding('a', 2);
        co_yield set;
        // The request starts after the set has finished, so its second ends a few frames after the
        // first: not yet at 0.9, but before 1.3.
        const engine::Task<> request = slow();
        co_yield WebRequestEnumerator(request);
        done += 'e';
    };
    TaskRunner::Instance().Run(std::make_shared<SingleTask>(outer()));
    loop.RunFor(0.9);
    EXPECT_EQ(done, "aa.f");
    loop.RunFor(0.4);
    EXPECT_EQ(done, "aa.fe");
}

}  // namespace
}  // namespace platform
