/*
 * Tests of dates and counts kept in the preferences, and of the calendar arithmetic behind them.
 * The clock starts at 23:03:09 in Seoul, less than an hour before Saturday, so short sleeps cross
 * a midnight or a week's end. SetUtcNow moves the phone's clock alone, whereas Sleep lets real
 * time pass for the servers too. The last test formats remaining times and needs no clock.
 */
#include "platform/time/date_prefs_helper.h"

#include "foundation/extensions/date_text.h"
#include "platform/time/time_helper.h"
#include "support/online_test.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using engine::DateTime;

// It is Friday, 23:03 in Seoul.
class CalendarTest : public backend::OnlineTest {
protected:
    CalendarTest() { time.SetTimeZone("Asia/Seoul"); }
};

TEST_F(CalendarTest, DaysAndWeeksEndAtLocalMidnightByTheServersClock) {
    EXPECT_FALSE(DatePrefsHelper::GetDidToday("gift"));
    DatePrefsHelper::SetDidNow("gift", true);
    EXPECT_EQ(preferences.GetString("gift"), "2024/05/17 23:03:09");
    DatePrefsHelper::AddCountToday("videos", 2);
    // The read comes before the count is written directly, so that the 4 belongs to a week already
    // begun.
    DatePrefsHelper::GetCountThisWeek("offers");
    preferences.SetInt("offers", 4);

    // Ten days ahead on the phone only: by the server's clock it is still the same evening.
    time.SetUtcNow(start + 240h);
    EXPECT_TRUE(DatePrefsHelper::GetDidToday("gift"));
    EXPECT_EQ(DatePrefsHelper::GetCountToday("videos"), 2);

    time.Sleep(1h);
    EXPECT_FALSE(DatePrefsHelper::GetDidToday("gift"));
    // Exactly one hour has passed, and that no longer lies within one hour; 61 minutes still cover
    // it.
    EXPECT_FALSE(DatePrefsHelper::GetDidWithinTime("gift", 1h));
    EXPECT_TRUE(DatePrefsHelper::GetDidWithinTime("gift", 61min));
    EXPECT_EQ(DatePrefsHelper::GetCountToday("videos", 7), 7);

    // 48 hours after the start it is Sunday 23:03, still the same week. One hour more makes it
    // Monday.
    time.Sleep(47h);
    EXPECT_TRUE(DatePrefsHelper::GetDidThisWeek("gift"));
    EXPECT_EQ(DatePrefsHelper::GetCountThisWeek("offers"), 4);
    time.Sleep(1h);
    EXPECT_FALSE(DatePrefsHelper::GetDidThisWeek("gift"));
    EXPECT_EQ(DatePrefsHelper::GetCountThisWeek("offers"), 0);
}

TEST_F(CalendarTest, AClearedOrForeignDateMeansNever) {
    DatePrefsHelper::SetDidToday("cleared", false);
    EXPECT_EQ(preferences.GetString("cleared"), "0001/01/01 00:00:00");
    preferences.SetString("foreign", "2024-05-17 23:03:09");
    for (const char* key : {"cleared", "foreign"})
        EXPECT_TRUE(DatePrefsHelper::GetSavedDateTime(key).IsZero());
    // Two zero dates are equal, but they mean never and so share no week.
    EXPECT_FALSE(TimeHelper::IsOnSameWeekBetween({}, {}));
}

TEST_F(CalendarTest, WhatWasDoneWithinHoursStaysSoInEveryZone) {
    DatePrefsHelper::SetDidNow("bought", true);
    time.Sleep(5h);
    // Elapsed time must not come from local readings: five hours after 23:03 in Seoul, the clocks
    // in Los Angeles show 12:03 of the same day, as if the date lay ahead.
    for (const char* zone : {"America/Los_Angeles", "Pacific/Auckland"}) {
        time.SetTimeZone(zone);
        EXPECT_TRUE(DatePrefsHelper::GetDidWithinTime("bought", 5h + 1min)) << zone;
        EXPECT_FALSE(DatePrefsHelper::GetDidWithinTime("bought", 5h - 1min)) << zone;
    }

    // A date of an earlier version, or of another phone, is a reading of this zone's clocks.
    time.SetTimeZone("Asia/Seoul");
    DatePrefsHelper::SetDateTime("bought", DatePrefsHelper::GetStandardTime() - 3h);
    EXPECT_TRUE(DatePrefsHelper::GetDidWithinTime("bought", 3h + 1min));
    EXPECT_FALSE(DatePrefsHelper::GetDidWithinTime("bought", 3h - 1min));
    // A date three days ahead does not count as done, though it differs from now by more than the
    // span only in that direction.
    DatePrefsHelper::SetDateTime("bought", DatePrefsHelper::GetStandardTime() + 72h);
    EXPECT_FALSE(DatePrefsHelper::GetDidWithinTime("bought", 24h)) << "by a wrong clock";
    DatePrefsHelper::SetDidNow("bought", false);
    EXPECT_FALSE(DatePrefsHelper::GetDidWithinTime("bought", 24h * 365 * 2000));
}

TEST_F(CalendarTest, TheWeekRunsFromMondayToSunday) {
    EXPECT_EQ(TimeHelper::GetSpanUntilTomorrow(), 56min + 51s);
    EXPECT_FALSE(TimeHelper::IsWeekend());
    time.Sleep(48h);
    EXPECT_TRUE(TimeHelper::IsWeekend());
    EXPECT_EQ(TimeHelper::GetNextMonday(TimeBase::Server), DateTime(2024y / 5 / 20));
    // The week of Sunday the 19th began on Monday the 13th, so its Tuesday is the 14th, already
    // past.
    EXPECT_EQ(TimeHelper::GetCurrentWeekDateTime(TimeBase::Server, std::chrono::Tuesday, 9, 30, 0),
              DateTime(2024y / 5 / 14, 9h + 30min));
    time.Sleep(1h);
    // It is now Monday the 20th, and the next Monday is a week away, not today.
    EXPECT_EQ(TimeHelper::GetNextMonday(TimeBase::Device), DateTime(2024y / 5 / 27));
}

TEST(RemainTimeTest, CountsDaysWhileThereAreAnyAndThenTheTime) {
    // The first two texts give whole days, so 47 hours are 1. The third adds one for the day under
    // way: 47 hours give 2 and 48 give 3. Below a day all three show the time.
    const struct {
        engine::TimeSpan span;
        const char *remainTime, *eventTimer, *remainTimeText;
    } cases[] = {
        {48h, "2 Days", "2 days", "3d"},
        {47h, "1 Day", "1 days", "2d"},
        {5h + 3min + 9s, "05:03:09", "05:03:09", "05:03:09"},
        {0s, "00:00:00", "00:00:00", "Over"},
    };
    for (const auto& [span, remainTime, eventTimer, remainTimeText] : cases) {
        EXPECT_EQ(TimeHelper::GetRemainTime(span, true), remainTime);
        EXPECT_EQ(foundation::ToText(span, TimeHelper::GetEventTimerFormat(span)), eventTimer);
        EXPECT_EQ(TimeSpanExtension::ToRemainTimeText(span, "{0}d", "Over"), remainTimeText);
    }
    // A blank text for the end counts as none, and the time is shown instead.
    EXPECT_EQ(TimeSpanExtension::ToRemainTimeText(0s, "{0}d", " "), "00:00:00");
}

}  // namespace
}  // namespace platform
