#include "support/kill_trial.h"

#include <gmock/gmock.h>

namespace program {
namespace {

// A sample: the program `kills` tries every moment of every scenario. This one takes the worst, in which a
// server has just written that file and its reply is on the way.
void ExpectNoHarmFromKillsAfter(const std::string& file, const std::string& scenario) {
    const auto found = std::ranges::find(Scenarios(), scenario, &Scenario::name);
    ASSERT_NE(found, Scenarios().end());
    const KillTrial trial(*found);
    size_t moment = trial.MomentCount();
    while (moment > 0 && trial.LastWritten(moment - 1) != file)
        --moment;
    ASSERT_GT(moment, 0u) << file << " was never written";
    EXPECT_EQ(trial.KillAt(moment - 1), "");
}

TEST(Kills, AGiftThatTheServerHasLetGoOfIsPaidOnce) {
    ExpectNoHarmFromKillsAfter("hollicot.json", "operator's gift");
}

TEST(Kills, AConfirmedLeagueIsPaidOnce) {
    ExpectNoHarmFromKillsAfter("vantrell.json", "league");
}

TEST(Kills, AConfirmedTreasureRaceIsPaidOnce) {
    ExpectNoHarmFromKillsAfter("vantrell.json", "treasure race");
}

}  // namespace
}  // namespace program
