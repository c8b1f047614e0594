/*
 * Checks countdown timers against a virtual clock: how the remaining time is written, and how
 * named timers keep their deadline when the singletons are reset.
 */
#include "foundation/diagnostics/timer.h"

#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;

class TimerTest : public testing::Test {
protected:
    TimerTest() { Singletons::Reset(); }
    ~TimerTest() override { Singletons::Reset(); }

    engine::VirtualTime time{engine::Moment(2024y / 5 / 17, 14h)};
    // Taken once, so it stays put while the clock advances.
    engine::DateTime now = engine::Clock::Now();
    engine::Preferences preferences;
};

TEST_F(TimerTest, ShowsWhatIsLeftWithoutTheDays) {
    Timer timer(now + 24h + 2h + 5min + 9s);
    // 26:05:09 remain; the whole day is left out of the text.
    EXPECT_EQ(timer.Display(), "02:05:09");
    EXPECT_EQ(timer.DisplayByFormat("{1}m {2}s"), "5m 9s");
    EXPECT_FALSE(timer.IsDone());
    time.Advance(24h + 2h + 5min + 9s);
    EXPECT_TRUE(timer.IsDone());
    time.Advance(61s);
    // 61 s past the deadline, minutes and seconds each carry their own minus sign.
    EXPECT_EQ(timer.Display(), "00:-01:-01");
}

TEST_F(TimerTest, NamedTimersSurviveARestart) {
    TimerManager::SetTimer("Oven", now + 10min);
    const auto timer = TimerManager::GetTimer("Oven");
    TimerManager::SetTimer("Oven", now + 20min);
    // The timer handed out earlier follows the new deadline.
    EXPECT_EQ(timer->Span(), 20min);

    Singletons::Reset();
    ASSERT_TRUE(TimerManager::GetTimer("Oven"));
    EXPECT_EQ(TimerManager::GetTimer("Oven")->DestTime(), now + 20min);
    EXPECT_EQ(TimerManager::GetTimer("Fridge"), nullptr);
}

}  // namespace
}  // namespace foundation
