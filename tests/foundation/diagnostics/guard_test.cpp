#include "foundation/diagnostics/guard.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <stdexcept>

#include <gmock/gmock.h>

namespace foundation {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

class GuardTest : public testing::Test {
protected:
    GuardTest() {
        Singletons::Reset();
        QorviLogger::OnRuntimeMethodLoad();
    }
    ~GuardTest() override { Singletons::Reset(); }

    engine::FrameLoop loop{engine::MakeVirtualClock(0.25)};
    engine::VirtualTime time{engine::Moment(2024y / 5 / 17)};
    std::vector<std::string> log;
    engine::Subscription listening = engine::Console::Listen(
        [this](engine::ConsoleEntry, std::string_view text) { log.emplace_back(text); });
};

TEST_F(GuardTest, AFailureIsLoggedOnceAndGivesTheDefault) {
    const std::string text =
        Guard("ReadRecipe", []() -> std::string { throw std::runtime_error("torn page"); });
    EXPECT_EQ(text, "");
    EXPECT_THAT(log, ElementsAre(HasSubstr("[WARNING]_ReadRecipe: std::runtime_error: torn page")));

    EXPECT_EQ(Guard("Count", []() -> int { throw 1; }), QorviConstants::Fail);
    EXPECT_EQ(Guard("Bake", [] { throw 1; }), QorviConstants::Fail);
    EXPECT_EQ(Guard("Bake", [] {}), QorviConstants::Success);
    EXPECT_THROW(Guard("Bake", [] { throw engine::TaskCancelled(); }), engine::TaskCancelled);
}

TEST_F(GuardTest, AFailureNeverReadsAsSuccess) {
    EXPECT_EQ(Guard(
                  "Pay", []() -> QorviResultType { throw 1; }, QorviResultType::Fail),
              QorviResultType::Fail);
    EXPECT_TRUE(Guard("Pay", []() -> QorviResult<> { throw 1; }).HasError());
    EXPECT_TRUE(Guard("Pay", []() -> QorviResult<int> { throw 1; }).HasError());
    EXPECT_FALSE(Guard("Pay", []() -> ErrorReason { throw 1; }).isOk);
}

engine::Task<> Wait(double seconds) {
    co_await engine::Delay(seconds);
}

engine::Task<int> FailLater() {
    co_await engine::NextFrame();
    throw std::runtime_error("burnt");
}

TEST_F(GuardTest, ATaskIsGuardedToItsEnd) {
    engine::Task<int> failing = Guard<CodeFamily::Platform>("Bake", FailLater());
    loop.RunFrame();
    ASSERT_TRUE(failing.IsDone());
    EXPECT_EQ(failing.Result(), QorviConstants::Fail);
    EXPECT_THAT(log, ElementsAre(HasSubstr("Bake: std::runtime_error: burnt")));
}

TEST_F(GuardTest, WarnsOfWhatTookTooLong) {
    const engine::Task<int> quick = Guard("Quick", Wait(10));
    const engine::Task<int> slow = Guard("Slow", Wait(10.5));
    const engine::Task<int> platform = Guard<CodeFamily::Platform>("Start", Wait(12));
    loop.RunFor(12);
    EXPECT_THAT(log,
                ElementsAre(HasSubstr("[Profiler] Slow took 10.5s (exceeded QorviConstants.ExecThresholds)"),
                            HasSubstr("[Profiler]Start took 12s exceeded (10s)")));
}

TEST_F(GuardTest, TheClockStandsStillInAFrameAndInAPause) {
    loop.RunFrame();
    const double start = QorviTime::UnscaledTime();
    time.Advance(5s);
    EXPECT_EQ(QorviTime::UnscaledTime(), start);
    loop.RunFrame();
    EXPECT_DOUBLE_EQ(QorviTime::UnscaledTime(), start + 5.25);

    engine::Application::SetPaused(true);
    loop.RunFor(100);
    engine::Application::SetPaused(false);
    loop.RunFrame();
    EXPECT_DOUBLE_EQ(QorviTime::UnscaledTime(), start + 5.5);
}

}  // namespace
}  // namespace foundation
