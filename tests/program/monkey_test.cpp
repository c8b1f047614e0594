/*
 * Runs 250 steps from a fixed seed with outages, expecting no findings and visits to at least five
 * screens.
 */
#include "support/monkey.h"

#include <gmock/gmock.h>

namespace program {
namespace {

TEST(Monkey, FindsNoDeadScreenAndLosesNothingToAKill) {
    Monkey monkey({.seed = 1, .cleared = 45, .hasOutages = true});
    for (int step = 0; step < 250; ++step)
        monkey.Step();
    EXPECT_THAT(monkey.Findings(), testing::IsEmpty());
    EXPECT_GT(monkey.Visits().size(), 4u);
}

}  // namespace
}  // namespace program
