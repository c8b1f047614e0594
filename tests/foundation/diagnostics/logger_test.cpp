#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"

#include <thread>

#include <gmock/gmock.h>

namespace foundation {
namespace {

using engine::ConsoleEntry;
using testing::ElementsAre;
using testing::Pair;
using testing::StartsWith;

struct Gate : IDebuggerInitializer {
    bool isBlocked = false;
    bool IsDebuggerBlocked() override { return isBlocked; }
};

class LoggerTest : public testing::Test {
protected:
    LoggerTest() {
        Singletons::Reset();
        QorviLogger::OnRuntimeMethodLoad();
        Debugger::OnRuntimeMethodLoad();
        QorviLogger::SetDebuggerInitializer(gate);
        Debugger::SetDebuggerInitializer(gate);
        console.clear();
        listening = QorviLogger::OnSendAllowedLog().Add(
            [this](LogLevel level, const std::string& text) { sent.emplace_back(level, text); });
        listeningToFacade = Debugger::OnSendAllowedLog().Add(
            [this](LogLevel level, const std::string& text) { sent.emplace_back(level, text); });
    }
    ~LoggerTest() override { Singletons::Reset(); }

    engine::FrameLoop loop{engine::MakeVirtualClock()};
    std::shared_ptr<Gate> gate = std::make_shared<Gate>();
    std::vector<std::pair<ConsoleEntry, std::string>> console;
    std::vector<std::pair<LogLevel, std::string>> sent;
    engine::Subscription watching = engine::Console::Listen(
        [this](ConsoleEntry kind, std::string_view text) { console.emplace_back(kind, text); });
    engine::Subscription listening, listeningToFacade;
};

TEST_F(LoggerTest, ASilentLoggerStillTellsItsListenersOfWarnings) {
    loop.RunFrame();
    QorviLogger::LogWarning("low on flour");
    QorviLogger::Log("nobody hears this");
    EXPECT_THAT(console, testing::IsEmpty());
    EXPECT_THAT(sent, ElementsAre(Pair(LogLevel::Warning, "M|1|[WARNING]_low on flour\n")));

    gate->isBlocked = true;
    QorviLogger::LogWarning("low on sugar");
    EXPECT_EQ(sent.size(), 1u);
}

TEST_F(LoggerTest, LocalLogSetsTheLevelOfEachLogger) {
    QorviLogger::SetEnableLocalLog(true);
    Debugger::SetEnableLocalLog(true);
    QorviLogger::Log("log");
    Debugger::Verbose("verbose");
    Debugger::Warning("warning");
    Debugger::Info("has no form on the console");
    EXPECT_THAT(console,
                ElementsAre(Pair(ConsoleEntry::Log, "M|0|log"), Pair(ConsoleEntry::Log, "M|0|verbose"),
                            Pair(ConsoleEntry::Warning, "M|0|warning")));
    EXPECT_THAT(sent, ElementsAre(Pair(LogLevel::Warning, "warning")));

    QorviLogger::SetEnableLocalLog(false);
    EXPECT_EQ(QorviLogger::CurrentLogLevel(), LogLevel::Silent);
    EXPECT_FALSE(engine::Console::IsEnabled());
    Singletons::Reset();
    EXPECT_TRUE(engine::Console::IsEnabled());
}

TEST_F(LoggerTest, ErrorsTellWhereTheyComeFrom) {
    QorviLogger::SetEnableLocalLog(true);
    std::vector<LogData> remote;
    const auto gathering =
        QorviLogger::OnSendRemoteLog().Add([&](const LogData& data) { remote.push_back(data); });
    EXPECT_FALSE(Assertion::Check(false, "the oven is cold"));
    ASSERT_EQ(console.size(), 1u);
    EXPECT_EQ(console[0].first, ConsoleEntry::Error);
    EXPECT_THAT(console[0].second,
                StartsWith("M|0|[ERROR]_the oven is cold\nat foundation::Assertion::Check"));
    EXPECT_EQ(sent[0].second, console[0].second);
    ASSERT_EQ(remote.size(), 1u);
    EXPECT_EQ(remote[0].assemblyName, "foundation");
    EXPECT_THAT(remote[0].stackTrace, StartsWith("at foundation::Assertion::Check"));
}

TEST_F(LoggerTest, ExceptionsGoToTheListenersThatTakeThem) {
    std::exception_ptr received;
    const auto withException = QorviLogger::OnSendAllowedLogWithException().Add(
        [&](LogLevel, const std::string&, const std::exception_ptr& error) { received = error; });
    const auto error = std::make_exception_ptr(std::runtime_error("burnt"));
    QorviLogger::LogError(error, "Bake");
    EXPECT_EQ(received, error);
    EXPECT_THAT(sent, testing::IsEmpty());
}

TEST_F(LoggerTest, AFailedAssertionIsOneWord) {
    Debugger::Assert(true, "fine");
    Debugger::Assert(false, "a b");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].first, LogLevel::Assert);
    EXPECT_THAT(sent[0].second, StartsWith("[WARNING]_a_b\nat "));
}

TEST_F(LoggerTest, AListenerThatFailsOrLogsHarmsNobody) {
    const auto failing = QorviLogger::OnSendAllowedLog().Add([](LogLevel, const std::string&) {
        QorviLogger::LogWarning("from the listener");
        throw std::runtime_error("no connection");
    });
    QorviLogger::LogWarning("low on flour");
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_THAT(console, ElementsAre(Pair(ConsoleEntry::Error, testing::HasSubstr("no connection"))));
}

TEST_F(LoggerTest, OtherThreadsAreToldApart) {
    std::thread([] { Debugger::Error("from a worker"); }).join();
    QorviLogger::SetCurrentLogLevel(LogLevel::Log);
    std::thread([] { QorviLogger::Log("from a worker"); }).join();
    ASSERT_EQ(console.size(), 1u);
    EXPECT_THAT(console[0].second, testing::MatchesRegex("T[0-9]+\\|from a worker"));
}

TEST_F(LoggerTest, AnotherWriterGetsTheLinesOfAllowedCategoriesAndAssertsWithTheirPlace) {
    struct Lines : IDebuggerWriter {
        void Log(LogLevel, std::string_view message) override { lines.emplace_back(message); }
        void SetStackTraceLogType(LogLevel, StackTraceLogType) override {}
        std::vector<std::string> lines;
    };
    const auto writer = std::make_shared<Lines>();
    setenv("DEBUGGER_ALLOWED_CATEGORIES", "oven,shop", 1);
    Debugger::SetDebuggerInitializer(gate);
    unsetenv("DEBUGGER_ALLOWED_CATEGORIES");
    Debugger::SetDebuggerWriter(writer);
    Debugger::SetCurrentLogLevel(LogLevel::Debug);
    console.clear();
    EXPECT_TRUE(Debugger::LogWithCategory("shop", LogLevel::Debug, "open"));
    EXPECT_FALSE(Debugger::LogWithCategory("shop", LogLevel::Log, "too quiet"));
    EXPECT_FALSE(Debugger::LogWithCategory("home", LogLevel::Error, "not allowed"));
    Debugger::Assert("no flour");
    EXPECT_THAT(
        writer->lines,
        ElementsAre("M|0|open", testing::ContainsRegex(R"(_logger_test\.TestBody\(L:[0-9]+\)_no_flour)")));
    EXPECT_THAT(console, testing::IsEmpty());
}

}  // namespace
}  // namespace foundation
