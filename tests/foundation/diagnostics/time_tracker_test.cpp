/*
 * Times simulated steps with three trackers and checks their reports. A plain tracker exports its
 * steps on request, the ANR one warns when a run lasts too long, and the debug one stays quiet
 * until cheats are enabled. A virtual clock supplies the time, so the milliseconds are exact.
 */
#include "foundation/diagnostics/time_tracker.h"

#include "engine/core/console.h"
#include "foundation/diagnostics/singleton.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

class TimeTrackerTest : public testing::Test {
protected:
    TimeTrackerTest() { Singletons::Reset(); }
    ~TimeTrackerTest() override { Singletons::Reset(); }

    engine::VirtualTime time{engine::Moment(2024y / 5 / 17)};
    std::vector<std::string> console;
    // Declared after console, so it stops listening before the vector it fills is destroyed.
    engine::Subscription listening = engine::Console::Listen(
        [this](engine::ConsoleEntry, std::string_view text) { console.emplace_back(text); });
};

TEST_F(TimeTrackerTest, ReportsTheTimeOfEachStep) {
    TimeTracker tracker("Level");
    time.Advance(120ms);
    tracker.CheckPoint("load");
    time.Advance(45ms);
    tracker.CheckPoint("parse");
    EXPECT_EQ(tracker.ExportDebugLog(),
              "TimeTracker_Level\n 120 | 45 \n\n[Detailed]\n[1] load: 120ms\n[2] parse: 45ms\n");

    // With the two steps above this makes 31, which split into rows of 15, 15 and 1.
    for (int i = 0; i < 29; ++i)
        tracker.CheckPoint("more");
    const auto rows = tracker.ExportTovaniLog();
    EXPECT_THAT(rows, ElementsAre(testing::SizeIs(15), testing::SizeIs(15), testing::SizeIs(1)));
}

TEST_F(TimeTrackerTest, TellsOfWhatFreezesTheGame) {
    std::vector<int> warned;
    const auto listening =
        ANRLoggingTimeTracker::OnWarn().Add([&](const std::string&, int limit) { warned.push_back(limit); });
    // The tracker of each round leaves scope after the clock has moved. 1000 ms stays under both
    // limits, 2000 passes 1250, and 3000 passes both but reports just 2500.
    for (const auto duration : {1000ms, 2000ms, 3000ms}) {
        const auto tracker = ANRLoggingTimeTracker::Get("Level");
        time.Advance(duration);
    }
    EXPECT_THAT(warned, ElementsAre(1250, 2500));
    EXPECT_THAT(console.back(), HasSubstr("TimeTracker_Level : Total 3000ms"));
}

TEST_F(TimeTrackerTest, OnlyDevelopersHearOfDebugTrackers) {
    {
        DebugTimeTracker tracker("Level");
        tracker.CheckPoint("load");
        // Steps are recorded even while the report is empty.
        EXPECT_THAT(tracker.GetTimeTraces(), testing::SizeIs(1));
        EXPECT_EQ(tracker.ExportDebugLog(), "");
    }
    EXPECT_THAT(console, testing::IsEmpty());
    Define::SetEnableCheat(true);
    { const DebugTimeTracker tracker("Level"); }
    EXPECT_THAT(console, ElementsAre(HasSubstr("[1] Level :: End Process: 0ms")));
}

}  // namespace
}  // namespace foundation
