/*
 * Drives the timer manager by loop time, with an in-memory store behind it, and counts its events
 * through listeners. The manager is one shared instance, so the fixture hands it a new store for
 * each test.
 */
#include "platform/time/timer_manager.h"

#include "platform/time/server_time.h"
#include "support/online_test.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

constexpr TimerType coolDown(1, "CoolDown");

class TimersInMemory final : public ITimerDataSource {
    std::optional<TimerPeriod> GetTimer(int type) override { return timers[type]; }
    void SaveTimer(int type, TimerPeriod period) override { timers[type] = period; }
    void ClearTimer(int type) override { timers.erase(type); }

    std::map<int, std::optional<TimerPeriod>> timers;
};

class TimerManagerTest : public backend::OnlineTest {
protected:
    TimerManagerTest() { timers.Initialize(std::make_unique<TimersInMemory>()); }

    // The counter is held by reference and must outlive the listener. The result is the id that
    // RemoveListener takes.
    int Count(TimerEventType event, int& calls) {
        return timers.AddListener(coolDown, event, [&calls](engine::Moment, engine::Moment) { ++calls; });
    }
    static engine::Moment Now() { return ServerTime::Instance().GetServerTime(); }

    TimerManager& timers = TimerManager::Instance();
    int added = 0, running = 0, ended = 0;
};

TEST_F(TimerManagerTest, TicksWhileATimerRunsAndTellsEachEndOnce) {
    Count(TimerEventType::TimerAdded, added);
    Count(TimerEventType::TimerRunning, running);
    Count(TimerEventType::TimerEnd, ended);
    loop.RunFor(1);
    timers.AddTimerSecond(coolDown, 2);
    timers.AddTimerSecond(coolDown, 3);
    // 2 + 3 seconds stack to an end 5 seconds away. Setting the end that the timer already has
    // adds nothing, so TimerAdded comes twice, not three times.
    timers.AddTimer(coolDown, timers.GetEndTime(coolDown));
    EXPECT_EQ(timers.GetEndTime(coolDown), Now() + 5s);
    loop.RunFor(10);
    EXPECT_EQ(added, 2);
    EXPECT_NEAR(running, 15, 1);
    EXPECT_EQ(ended, 1);

    timers.AddTimer(coolDown, 1);
    EXPECT_EQ(timers.GetEndTime(coolDown), Now() + 1min);
    // The plain number above counted as minutes. An end earlier than the present one is complained
    // about but still taken, so the timer ends within 2 seconds.
    timers.AddTimer(coolDown, Now() + 1s);
    EXPECT_THAT(TakeComplaints(), testing::HasSubstr("AddTimer CoolDown savedTime("));
    EXPECT_TRUE(timers.IsRunning(coolDown));
    loop.RunFor(2);
    EXPECT_EQ(ended, 2);
    EXPECT_FALSE(timers.IsRunning(coolDown));
    EXPECT_TRUE(timers.GetEndTime(coolDown).IsZero());
}

TEST_F(TimerManagerTest, AListenerMayFailAndAddAndRemoveOthers) {
    int removedCalls = 0, removed = 0, first = 0;
    // Both ids are captured by reference and are filled in before the timer starts to tick. The
    // listener removes itself, so it runs once and adds a single end listener; the other one is
    // dropped before its turn in the same tick.
    first = timers.AddListener(coolDown, TimerEventType::TimerRunning, [&](engine::Moment, engine::Moment) {
        timers.RemoveListener(coolDown, first);
        timers.RemoveListener(coolDown, removed);
        Count(TimerEventType::TimerEnd, ended);
        throw std::runtime_error("burnt");
    });
    removed = Count(TimerEventType::TimerRunning, removedCalls);
    timers.RemoveListener(coolDown, Count(TimerEventType::TimerRunning, removedCalls));
    timers.AddTimerSecond(coolDown, 2);
    loop.RunFor(3);
    EXPECT_THAT(TakeComplaints(), testing::HasSubstr("burnt"));
    EXPECT_EQ(removedCalls, 0);
    EXPECT_EQ(ended, 1);
}

}  // namespace
}  // namespace platform
