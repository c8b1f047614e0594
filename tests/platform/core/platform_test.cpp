/*
 * Checks the start of the platform: the order of its steps, the progress it reports, how work is
 * spread over frames and what a failure stops. StartUpTest adds handlers and module contexts that
 * write their names into order as they are called. The tests then start the platform and compare
 * that list with the expected one.
 */
#include "platform/core/platform.h"

#include "platform/core/async_utility.h"
#include "platform/core/module.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

class NotingContext final : public IModuleContext {
public:
    explicit NotingContext(std::function<void()> note) : note(std::move(note)) {}
    void Initialize() override { note(); }

private:
    std::function<void()> note;
};

class StartUpTest : public PlatformTest {
protected:
    // Those whose name says so fail.
    void Note(const std::string& name) {
        // Noted before the throw, so a failing step still shows that it was reached.
        order.push_back(name);
        if (name.starts_with("broken")) throw std::runtime_error(name);
    }
    void AddContext(std::string name) {
        // The name is copied, because the callback runs long after this call has returned.
        Module::AddModuleContext(std::make_shared<NotingContext>([=, this] { Note(name); }));
    }
    void AddHandlers(std::string name) {
        held.push_back(
            Platform::OnChangeConsentAgree().Add([=, this](auto, bool) { Note(name + " consent"); }));
        held.push_back(Platform::InitBAAS().Add([=, this] { Note(name + " services"); }));
        held.push_back(Platform::OnCompleteInitialize().Add([=, this](Progress) { return Complete(name); }));
    }
    // The name is taken by value to live in the coroutine across the delay.
    engine::Task<> Complete(std::string name) {
        Note(name + " begins");
        co_await engine::Delay(1);
        Note(name + " ends");
    }

    std::vector<std::string> order;
    std::vector<engine::Subscription> held;
};

TEST_F(StartUpTest, StepsShareAFrameUntilTheBudgetIsSpent) {
    std::vector<long> frames;
    const auto run = AsyncUtility::RunActions("Test", 5, [&](int) {
        frames.push_back(loop.FrameCount());
        time.Advance(60ms);
        return engine::Task<>();
    });
    loop.RunUntil([&] { return run.IsDone(); });
    // A step takes 60 ms. After one the budget still has room, after two (120 ms) it is spent and
    // the next frame begins. Five steps make the 300 ms of the log line.
    EXPECT_THAT(frames, ElementsAre(0, 0, 1, 1, 2));
    EXPECT_EQ(TimesLogged("RunActions: Test: END ALL : 00:00:00.3000000"), 1) << "the waits don't count";
}

TEST_F(StartUpTest, RunsItsStepsInOrderAndReportsInSixths) {
    AddHandlers("a");
    AddHandlers("b");
    AddContext("first");
    AddContext("second");
    std::vector<float> sixths;
    const auto starting = Platform::InitAsync([&](float value) { sixths.push_back(value * 6); });
    // The two completions run one after the other and take a second each. After 1.5 seconds b is
    // still waiting, and after 2.5 both have ended.
    loop.RunFor(1.5);
    EXPECT_FALSE(Platform::IsInitialized());
    loop.RunFor(1);
    EXPECT_TRUE(Platform::IsInitialized());
    EXPECT_THAT(order, ElementsAre("a consent", "b consent", "a services", "b services", "first", "second",
                                   "a begins", "a ends", "b begins", "b ends"));
    EXPECT_THAT(sixths, testing::Pointwise(testing::FloatEq(), {1.f, 1.25f, 1.5f, 2.f, 3.f, 3.5f, 4.f, 5.f}));
}

TEST_F(StartUpTest, AFailureEndsItsOwnStepOnly) {
    AddHandlers("broken");
    AddHandlers("late");
    AddContext("broken");
    AddContext("late");
    Profile::KeepLocalLogOn();
    StartPlatform();
    EXPECT_TRUE(Platform::IsInitialized());
    // In each of the four steps the failure keeps "late" from being called, yet the next step
    // begins. "broken ends" does not appear, as the throw comes before the delay. Four failures
    // leave four lines in the log.
    EXPECT_THAT(order, ElementsAre("broken consent", "broken services", "broken", "broken begins"));
    EXPECT_EQ(TimesLogged("runtime_error"), 4);
}

}  // namespace
}  // namespace platform
