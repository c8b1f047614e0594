#include "platform/diagnostics/debugger_initializer.h"

#include "platform/core/platform.h"
#include "platform/diagnostics/debugger.h"
#include "support/platform_fixture.h"

#include <thread>

namespace platform {
namespace {

using testing::ElementsAre;

class DebuggerInitializerTest : public PlatformTest {
protected:
    void StartIn(const char* country) {
        phone.device.facts.country = country;
        DebuggerInitializer::Install();
        hearing = foundation::Debugger::OnSendAllowedLog().Add(
            [this](foundation::LogLevel, const std::string& text) { sent.push_back(text); });
    }
    static void WarnFromBothThreads(const std::string& when) {
        std::jthread([&] { diagnostics::Debugger::LogWarning("other " + when); }).join();
        diagnostics::Debugger::LogWarning("main " + when);
        diagnostics::Debugger::Warning("for this device only");
    }

    std::vector<std::string> sent;
    engine::Subscription hearing;
};

TEST_F(DebuggerInitializerTest, InGermanyNoWarningLeavesUntilTheTermsAreAgreed) {
    StartIn("DE");
    WarnFromBothThreads("before");
    Platform::SetTOSAgreed(true);
    WarnFromBothThreads("agreed");
    Platform::SetTOSAgreed(false);
    WarnFromBothThreads("withdrawn");
    EXPECT_THAT(sent, ElementsAre("other agreed", "main agreed"));
}

TEST_F(DebuggerInitializerTest, ElsewhereTheyLeaveAtOnce) {
    StartIn("US");
    WarnFromBothThreads("before");
    EXPECT_THAT(sent, ElementsAre("other before", "main before"));
}

}  // namespace
}  // namespace platform
