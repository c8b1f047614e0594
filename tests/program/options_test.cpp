/*
 * Feeds argument lists to the option reader, which fills the options and returns nothing on
 * success or a message on failure. The tester's options are checked for their values and refusals,
 * the player's for not knowing the level.
 */
#include "program/options.h"

#include "program/dev/tester_options.h"

#include <gmock/gmock.h>

namespace program {
namespace {

using Arguments = std::vector<std::string>;

TEST(OptionsTest, ReadsWhatTheHelpTells) {
    using namespace std::chrono;
    TesterOptions options;
    const Arguments arguments{"--gallery", "--size", "360x640", "--drive",
                              "--level",   "3",      "--date",  "2026-12-26T12:00:05"};
    EXPECT_EQ(ReadOptions(arguments, OptionsOf(options)), std::nullopt);
    // Another option follows --gallery directly, and must not be taken for the name of a page.
    EXPECT_EQ(options.galleryPage, "");
    EXPECT_EQ(options.width, 360);
    EXPECT_TRUE(options.isDriven);
    EXPECT_EQ(options.level, 3);
    EXPECT_EQ(options.date, engine::Moment(2026y / 12 / 26, 12h + 5s));
}

TEST(OptionsTest, NamesWhatItRefuses) {
    for (const Arguments& wrong : std::vector<Arguments>{
             {"--galery"},
             {"--seed"},
             {"--seed", "7th"},
             {"--size", "big"},
             {"--size", "0x5"},
             {"--date", "2026-02-30T12:00:00"},
             {"--level", "0"},
         }) {
        TesterOptions options;
        // The last word is the one to be named: the bad value, or the option itself where it is
        // unknown or lacks its value.
        EXPECT_THAT(ReadOptions(wrong, OptionsOf(options)),
                    testing::Optional(testing::HasSubstr(wrong.back())));
    }
}

TEST(OptionsTest, APlayerCannotChooseHisLevel) {
    Options options;
    EXPECT_EQ(ReadOptions(Arguments{"--level", "3"}, OptionsOf(options)), "--level is no option");
}

}  // namespace
}  // namespace program
