/*
 * Checks the patterns that turn dates and spans into text and, for dates, back again. Parsing is
 * strict: text that departs from the pattern or names an impossible date yields no value.
 */
#include "foundation/extensions/date_text.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

using engine::DateTime;
using engine::TimeSpan;
using namespace std::chrono_literals;

TEST(DateTextTest, WritesDates) {
    // HH counts 24 hours and hh or h counts 12, so 00:05 is written 12:05 AM and 23 becomes 11.
    // Quoted text is copied as it stands.
    const std::tuple<DateTime, const char*, const char*> cases[] = {
        {DateTime(2024y / 3 / 5, 7h + 8min + 9s), "yyyy-MM-dd HH:mm:ss", "2024-03-05 07:08:09"},
        {DateTime(), "yyyy/MM/dd HH:mm:ss", "0001/01/01 00:00:00"},
        {DateTime(2024y / 12 / 31, 0h + 5min), "MMM d, h:mm tt", "Dec 31, 12:05 AM"},
        {DateTime(2024y / 12 / 31, 12h + 5min), "d. MMM h:mm tt", "31. Dec 12:05 PM"},
        {DateTime(2024y / 12 / 31, 23h + 5min), "yyyyMMddhhmmss'GMT'", "20241231110500GMT"},
    };
    for (const auto& [time, pattern, text] : cases)
        EXPECT_EQ(ToText(time, pattern), text);
}

TEST(DateTextTest, WritesLengthsOfTime) {
    // 49 h is 2 days and 1 hour: d takes the days and hh what is left. The negated span is written
    // without a sign, and ff cuts 250 ms to 25.
    const TimeSpan span = 49h + 3min + 9s + 250ms;
    EXPECT_EQ(ToText(span, "d'D 'hh\\:mm\\:ss"), "2D 01:03:09");
    EXPECT_EQ(ToText(-span, "h\\hmm ss.ff"), "1h03 09.25");
}

TEST(DateTextTest, ReadsDatesInExactlyThatForm) {
    const DateTime time(2024y / 3 / 5, 7h + 8min + 9s);
    EXPECT_EQ(ParseDateTime("2024-03-05 07:08:09", exactDateForm), time);
    EXPECT_EQ(ParseDateTime("20240305070809", "yyyyMMddHHmmss"), time);
    EXPECT_EQ(ParseDateTime("2024-03-05 07:08:09 GMT", "yyyy-MM-dd HH:mm:ss 'GMT'"), time);
    EXPECT_EQ(ParseDateTime("0001/01/01 00:00:00", "yyyy/MM/dd HH:mm:ss"), DateTime());
    for (const char* const text :
         {"", "2024-3-5 7:08:09", "2024-03-05T07:08:09", "2024-03-05 07:08:09 ", "2024-03-05 07:08",
          "2024-02-30 07:08:09", "2024-03-05 24:00:00", "2024-03--5 07:08:09", "0000-01-01 00:00:00"}) {
        EXPECT_EQ(ParseDateTime(text, exactDateForm), std::nullopt) << text;
    }
}

TEST(DateTextTest, ASpanCountsDaysOnlyBeyondOne) {
    using namespace std::chrono_literals;
    // Exactly 24 h still counts as hours; one second more switches to whole days and drops the
    // rest.
    EXPECT_EQ(ToPrettyString(24h), "24:00:00");
    EXPECT_EQ(ToPrettyString(24h + 1s), "1 days");
    EXPECT_EQ(ToPrettyString(-90min), "-01:-30:00");
}

}  // namespace
}  // namespace foundation
