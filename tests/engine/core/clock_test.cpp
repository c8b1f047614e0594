/*
 * Checks calendar arithmetic on DateTime, the way from Moment to local time and back, and the
 * three readings of Clock. VirtualTime stands in for the device's clock and time zone, so the
 * results do not depend on the machine's date. UtcNow follows a changed date, RunningTime follows
 * frames and Advance, and TimeSinceBoot also counts sleep.
 */
#include "engine/core/clock.h"

#include "engine/core/frame_loop.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using namespace std::chrono_literals;

TEST(DateTimeTest, ReadsAsACalendarAndAClock) {
    const DateTime time(2024y / 2 / 29, 23h + 59min + 58s);
    EXPECT_EQ((time + 2s).Date(), 2024y / 3 / 1);
    EXPECT_EQ(time.DayOfWeek(), std::chrono::Thursday);
    EXPECT_EQ(time.Midnight(), DateTime(2024y / 2 / 29));
    EXPECT_EQ(time.TimeOfDay(), 24h - 2s);
    // From 28 February 2023 to 29 February 2024 there are 366 days, and the time of day adds 24
    // hours less two seconds.
    EXPECT_EQ(time - DateTime(2023y / 2 / 28), 366 * 24h + 24h - 2s);

    // 2023 begins on a Sunday.
    EXPECT_EQ(DateTime(2023y / 1 / 1).WeekOfYear(), 1);
    // Weeks begin on Monday, so the lone Sunday is week 1 and the next day opens week 2. The 364
    // days from here to 31 December fill 52 weeks, which makes the last one week 53.
    EXPECT_EQ(DateTime(2023y / 1 / 2).WeekOfYear(), 2);
    EXPECT_EQ(DateTime(2023y / 12 / 31).WeekOfYear(), 53);

    EXPECT_TRUE(DateTime().IsZero());
    EXPECT_EQ(DateTime().Date(), 1y / 1 / 1);
    // A tick is 100 nanoseconds: 719,162 days since the year 1, times 864,000,000,000 ticks a day.
    EXPECT_EQ(DateTime(1970y / 1 / 1).Ticks(), 621355968000000000);
}

TEST(MomentTest, IsReadInUtcAndInTheDevicesTimeZone) {
    VirtualTime time{Moment()};
    time.SetTimeZone("Europe/Berlin");
    const Moment winter(2024y / 1 / 10, 23h + 30min), summer(2024y / 7 / 10, 23h + 30min);
    EXPECT_EQ(winter.ToUtc(), DateTime(2024y / 1 / 10, 23h + 30min));
    EXPECT_EQ(winter.ToLocal(), DateTime(2024y / 1 / 11, 30min));
    EXPECT_EQ(summer.ToLocal(), DateTime(2024y / 7 / 11, 1h + 30min));
    EXPECT_EQ(summer.LocalOffset(), 2h);
    EXPECT_EQ(Moment::FromLocal(summer.ToLocal()), summer);
    // The night in which summer time begins is an hour shorter.
    EXPECT_EQ(Moment::FromLocal(DateTime(2027y / 3 / 29)) - Moment::FromLocal(DateTime(2027y / 3 / 28)), 23h);
    // The clock jumps from 2:00 to 3:00 at 1:00 UTC, so 2:20 does not exist and becomes the moment
    // of the jump.
    EXPECT_EQ(Moment::FromLocal(DateTime(2027y / 3 / 28, 2h + 20min)), Moment(2027y / 3 / 28, 1h));
    time.SetTimeZone("Africa/Cairo");  // it begins at midnight
    // Here midnight itself is skipped. The day begins at the jump, which is 22:00 UTC of the day
    // before at an offset of two hours.
    EXPECT_EQ(Moment::FromLocal(DateTime(2027y / 4 / 30)), Moment(2027y / 4 / 29, 22h));
    time.SetTimeZone("Pacific/Apia");  // crossed the date line
    // Samoa left out the whole of 30 December 2011, so noon on it becomes the moment at which the
    // 29th ended, 10:00 UTC.
    EXPECT_EQ(Moment::FromLocal(DateTime(2011y / 12 / 30, 12h)), Moment(2011y / 12 / 30, 10h));
    // Zero stands for no time at all and stays zero both ways, whatever the zone's offset.
    EXPECT_TRUE(Moment().ToLocal().IsZero());
    EXPECT_TRUE(Moment::FromLocal(DateTime()).IsZero());
    EXPECT_ANY_THROW(time.SetTimeZone("Europe/Atlantis"));
}

TEST(ClockTest, VirtualTimeFollowsTheFrameLoop) {
    FrameLoop loop(MakeVirtualClock(0.5));
    const Moment start(2024y / 5 / 17, 14h);
    VirtualTime time(start);
    const TimeSpan running = Clock::RunningTime();
    loop.RunFrame();
    time.Advance(10min);
    // The frame adds its half second to the ten minutes of Advance.
    EXPECT_EQ(Clock::UtcNow(), start + 10min + 500ms);
    EXPECT_EQ(Clock::RunningTime() - running, 10min + 500ms);
}

TEST(ClockTest, OnlyTheTimeSinceBootCountsSleepAndIgnoresTheDate) {
    VirtualTime time(Moment(2024y / 5 / 17));
    const TimeSpan running = Clock::RunningTime(), sinceBoot = Clock::TimeSinceBoot();
    time.Sleep(8h);
    EXPECT_EQ(Clock::UtcNow(), Moment(2024y / 5 / 17, 8h));
    time.SetUtcNow(Moment(2020y / 1 / 1));
    EXPECT_EQ(Clock::UtcNow(), Moment(2020y / 1 / 1));
    EXPECT_EQ(Clock::RunningTime(), running);
    EXPECT_EQ(Clock::TimeSinceBoot() - sinceBoot, 8h);
}

}  // namespace
}  // namespace engine
