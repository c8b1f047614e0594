/*
 * Checks the wording of distances in time and the start of a week under a clock that the tests
 * control.
 */
#include "platform/utilities/date_time_helper.h"

#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

using DateTimeHelperTest = PlatformTest;

TEST_F(DateTimeHelperTest, NamesDistancesFromNow) {
    // The two wordings round differently: 100 minutes ago is cut to "1 Hours Ago" in one and
    // rounded to "2 Hrs" in the other. The first is given UTC and the second local time, and at
    // nine hours' difference a mix-up would show in the short distances.
    const struct {
        engine::TimeSpan ahead;
        const char *friendly, *brief;
    } cases[] = {{0s, "Right Now!", "Seconds"},
                 {1500ms, "in one second", "Seconds from Now"},
                 {-30s, "30 Seconds Ago", "Seconds"},
                 {90s, "In A Minute", "2 Min from Now"},
                 {-44min - 30s, "44 Minutes Ago", "44 Min"},
                 {-45min, "An Hour Ago", "1 Hr"},
                 {-100min, "1 Hours Ago", "2 Hrs"},
                 {-30h, "Yesterday", "1 Day"},
                 {3 * 24h, "In 3 Days", "3 Days from Now"},
                 {-45 * 24h, "One Month Ago", "a Month"},
                 {362 * 24h, "In One Year", "12 Months from Now"},
                 {-800 * 24h, "2 Years Ago", "2 Years"}};
    time.SetTimeZone("Asia/Seoul");
    for (const auto& [ahead, friendly, brief] : cases) {
        EXPECT_EQ(DateTimeHelper::GetFriendlyRelativeTime(engine::Clock::UtcNow() + ahead), friendly);
        EXPECT_EQ(DateTimeHelper::ToRelativeDate(engine::Clock::Now() + ahead), brief);
    }
}

TEST_F(DateTimeHelperTest, AWeekBeginsAtMidnightOfItsFirstDay) {
    const engine::DateTime monday(2024y / 5 / 13);
    // Monday midnight is its own start, and Sunday 23:00, 6 days and 23 hours later, still belongs
    // to the same week.
    for (const auto later : {0h, 15h, 6 * 24h + 23h})
        EXPECT_EQ(DateTimeHelper::StartOfWeek(monday + later, std::chrono::Monday), monday);
}

}  // namespace
}  // namespace platform
