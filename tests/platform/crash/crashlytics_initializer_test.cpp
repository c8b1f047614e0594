/*
 * Checks which log entries reach the crash reports, and when. The fixture hooks up logging and
 * crash reporting but leaves the platform unstarted, so a test can log before StartSdk() and see
 * what is held back. Afterwards it reads the lines, reports or raw calls that the phone's crash
 * reporter has received.
 */
#include "platform/crash/crashlytics_initializer.h"

#include "engine/core/tasks/unhandled_errors.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/diagnostics/debugger_initializer.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"

#include <thread>

namespace platform {
namespace {

using foundation::QorviLogger;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CrashlyticsInitializerTest : public PlatformTest {
protected:
    // The hooks go in without StartPlatform(), which leaves the time before the start to the
    // tests.
    CrashlyticsInitializerTest() {
        preferences.SetInt(FirebaseInitializer::checkedPermissionKey, 1);
        Profile::KeepLocalLogOn();
        DebuggerInitializer::Install();
        FirebaseInitializer::BeforeSceneLoad();
        CrashlyticsInitializer::InitCrashlytics();
    }
    void StartSdk() {
        StartPlatform();
        loop.RunFor(1);
    }
    static auto ReportOf(const std::string& text) {
        return testing::Field(&engine::DesktopCrashReports::Report::error, HasSubstr(text));
    }

    engine::DesktopCrashReports& crashes = phone.crashReports;
};

TEST_F(CrashlyticsInitializerTest, WhatWasLoggedBeforeTheStartArrivesAfterItInOrder) {
    // A plain message is not passed on, while warnings and errors are.
    QorviLogger::Log("chatter");
    QorviLogger::LogWarning("first");
    QorviLogger::LogError(std::make_exception_ptr(std::out_of_range("second")), "Wallet.Spend");
    foundation::Debugger::Assert(false, "third");
    EXPECT_THAT(crashes.TakeCalls(), IsEmpty());
    StartSdk();

    EXPECT_THAT(crashes.Lines(), ElementsAre(HasSubstr("first"), HasSubstr("second"), HasSubstr("third")));
    // The warning becomes a line but no report. An exception is reported with its type in front of
    // its text, a failed assertion with its message.
    ASSERT_THAT(crashes.Reports(), ElementsAre(ReportOf("std::out_of_range: second"), ReportOf("third")));
    EXPECT_EQ(crashes.Reports()[0].userId, Profile::VID());
    EXPECT_EQ(crashes.Reports()[0].keys.at("it"), Profile::InstallTimeStr());
    EXPECT_THAT(crashes.Reports()[0].keys.at("iv"), testing::StartsWith("1.0.0"));
}

TEST_F(CrashlyticsInitializerTest, NothingArrivesAfterAFailedStart) {
    // Set before the start, which then fails: neither the entry held back nor the later one is
    // delivered.
    phone.sdk.status = engine::DependencyStatus::Unavailable;
    QorviLogger::LogError("before");
    StartSdk();
    QorviLogger::LogError("after");
    EXPECT_THAT(crashes.TakeCalls(), IsEmpty());
}

TEST_F(CrashlyticsInitializerTest, AnotherThreadsErrorWaitsForTheMainThreadAndAnyUnhandledOneIsReported) {
    StartSdk();
    // The thread has been joined, so the error is certainly logged, yet its report waits until the
    // loop runs on the main thread. The unhandled error is reported from the main thread and needs
    // no further run.
    std::thread([] { QorviLogger::LogError("elsewhere"); }).join();
    EXPECT_THAT(crashes.Reports(), IsEmpty());
    loop.RunFor(0.1);
    engine::UnhandledErrors::Report(std::make_exception_ptr(std::length_error("uncaught")));
    EXPECT_THAT(crashes.Reports(), ElementsAre(ReportOf("elsewhere"), ReportOf("uncaught")));
}

TEST_F(CrashlyticsInitializerTest, AFailingReportIsNotReportedInItsTurn) {
    crashes.SetFault(engine::PhoneFault::Error);
    QorviLogger::LogError("once");
    StartSdk();
    // All three calls fail, and each failure is logged. If those entries were reported too, more
    // calls would follow here.
    EXPECT_THAT(crashes.TakeCalls(), ElementsAre("SetUserId", "Log", "LogException"));
    EXPECT_EQ(TimesLogged("told to fail"), 3);
}

}  // namespace
}  // namespace platform
