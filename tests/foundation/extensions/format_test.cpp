/*
 * Compares formatted text with what the placeholder's form should give, for numbers, text,
 * booleans and dates. A second test feeds patterns that cannot be filled in; they must come back
 * unchanged and be named in a console warning.
 */
#include "foundation/extensions/format.h"

#include "engine/core/console.h"
#include "foundation/diagnostics/debugger.h"

#include <limits>

#include <gtest/gtest.h>

namespace foundation {
namespace {

using engine::DateTime;
using namespace std::chrono_literals;

TEST(FormatTest, FillsInValuesInTheirForms) {
    const DateTime date(2026y / 3 / 5, 19h + 8min + 9s + 120ms);
    const std::string name = "Mina";
    // Doubled braces write one brace, so {{{0}}} with 7 gives {7}. Zero padding counts digits and
    // not the sign: -5 under D2 is -05. Rounding follows the decimal as written, so 1.005 gives
    // 1.01 although the nearest double lies just below it, and -0.001 loses its sign when it
    // rounds to 0.00. Text ignores a numeric form.
    const std::pair<std::string, const char*> cases[] = {
        {Format("{1} has {0} cakes, {1}!", 3, name), "Mina has 3 cakes, Mina!"},
        {Format("<color=yellow>100%</color>"), "<color=yellow>100%</color>"},
        {Format("{{{0}}}", 7), "{7}"},
        {Format("{0} {1} {2}", true, 0.1f, 2.5), "True 0.1 2.5"},
        {Format("{0:D2}_{1:00}_{2:D}_{3:D6}", 7, 12, 123, 4521), "07_12_123_004521"},
        {Format("{0:D2}:{1:00}", -5, -130), "-05:-130"},
        {Format("{0:n0} {1:N0} {2:#,##0}", 1234567, -999, 1000), "1,234,567 -999 1,000"},
        {Format("{0:n0}", std::numeric_limits<int64_t>::min()), "-9,223,372,036,854,775,808"},
        {Format("{0:0.00} {1:F2} {2:0.0} {3:0.00}", 3.14159, 2, 0.05f, -0.001), "3.14 2.00 0.1 0.00"},
        {Format("{0:0.##} {1:0.##} {2:0.0#} {3:N1}", 1.5, 2.0, 3.0, 12345.67), "1.5 2 3.0 12,345.7"},
        // Halves go up, as players count.
        {Format("{0:0}% {1:0.00} {2:0.00} {3:0}", 12.5, 1.005, 0.285f, -2.5), "13% 1.01 0.29 -3"},
        {Format("{0:0} {1:n0}", 16777216.0f, 9007199254740992.0), "16777216 9,007,199,254,740,992"},
        {Format("{0:yyyy-MM-dd ddd} {0:hh:mm:ss}", date), "2026-03-05 Thu 07:08:09"},
        {Format("after {0:M/d HH:mm}.", date), "after 3/5 19:08."},
        {Format("{0} {0:O}", date), "03/05/2026 19:08:09 2026-03-05T19:08:09.1200000Z"},
        {Format("{0:00}", name), "Mina"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(text, expected);
}

TEST(FormatTest, LeavesWhatItCannotFillIn) {
    // Lets warnings through to the console whatever level was set before.
    Debugger::SetCurrentLogLevel(LogLevel::Verbose);
    std::string warnings;
    const auto console = engine::Console::Listen(
        [&](engine::ConsoleEntry, std::string_view text) { warnings += std::string(text) + "\n"; });
    // Just one value is passed, so {1} has nothing to refer to; the last index does not fit in 32
    // bits.
    for (const char* const pattern :
         {"{1} cakes", "{0", "0}", "{} {x} {0 }", "{0:cakes}", "{0:D-2}", "{99999999999}"}) {
        warnings.clear();
        EXPECT_EQ(Format(pattern, 3), pattern);
        EXPECT_NE(warnings.find(pattern), std::string::npos) << pattern;
    }
}

}  // namespace
}  // namespace foundation
