/*
 * Forwards log messages and unhandled exceptions to the crash report service. InitCrashlytics
 * subscribes the handlers and sets the user's data; after that the loggers drive everything. Each
 * handler ends in CallCrashReports, which queues a closure behind the SDK's start, so what a
 * handler needs later is captured by value.
 */
#include "platform/crash/crashlytics_initializer.h"

#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/core/tasks/unhandled_errors.h"
#include "engine/device/crash_reports.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"

#include <vector>

namespace platform {
namespace {

using engine::CrashReports;
using foundation::LogLevel;

// Holds the subscriptions beyond the end of InitCrashlytics.
struct CrashSubscriptions : foundation::Singleton<CrashSubscriptions> {
    std::vector<engine::Subscription> all;
};

// The service is looked up inside the try, so its absence is caught like a failure of the call
// itself. The note is put before the error's text.
void CallCrashReports(std::function<void(CrashReports&)> call, std::string failureNote = "") {
    FirebaseInitializer::InvokeWithInitSafety([call = std::move(call), note = std::move(failureNote)] {
        try {
            call(CrashReports::Required());
        } catch (...) {
            engine::Console::Write(engine::ConsoleEntry::Warning,
                                   note + engine::Describe(std::current_exception()));
        }
    });
}

}  // namespace

void CrashlyticsInitializer::InitCrashlytics() {
    using foundation::QorviLogger;
    if (engine::Application::IsEditor()) return;
    CrashSubscriptions::Instance().all = {
        QorviLogger::OnSendAllowedLog().Add(OnSendAllowedLog),
        QorviLogger::OnSendAllowedLogWithException().Add(OnSendAllowedLogWithException),
        foundation::Debugger::OnSendAllowedLog().Add(OnSendAllowedLog),
        engine::UnhandledErrors::Listen(OnUnresolvedExceptionHandler)};
    // The profile is read when this closure runs, not when InitCrashlytics is called.
    CallCrashReports([](CrashReports& reports) {
        reports.SetUserId(Profile::VID());
        reports.SetCustomKey("it", Profile::InstallTimeStr());
        reports.SetCustomKey("iv", Profile::InstallVersion() + Profile::InstallPrefix());
    });
}

void CrashlyticsInitializer::OnSendAllowedLog(LogLevel level, const std::string& message) {
    // A plain message has no exception, so one is made from its text; for a warning it goes
    // unused.
    OnSendAllowedLogWithException(level, message, std::make_exception_ptr(std::runtime_error(message)));
}

void CrashlyticsInitializer::OnSendAllowedLogWithException(LogLevel level, const std::string& message,
                                                           const std::exception_ptr& exception) {
    const bool isError = level == LogLevel::Error || level == LogLevel::Assert;
    if (!isError && level != LogLevel::Warning) return;
    // The line is logged before the report is made, so that the report of an error can carry its
    // own message. A warning stops after this step, and lower levels never get here.
    CallCrashReports([message](CrashReports& reports) { reports.Log(message); });
    if (isError) ReportCrashlyticsNonFatal(exception);
}

void CrashlyticsInitializer::OnUnresolvedExceptionHandler(const std::exception_ptr& exception) {
    if (!exception) return;
    // The captured pointer keeps the exception alive until the SDK has started.
    CallCrashReports([exception](CrashReports& reports) { reports.LogException(exception); },
                     "CrashlyticsInitializer.OnUnresolvedExceptionHandler:: Failed to resolve exception: ");
}

void CrashlyticsInitializer::ReportCrashlyticsNonFatal(const std::exception_ptr& exception) {
    CallCrashReports([exception](CrashReports& reports) { reports.LogException(exception); });
}

}  // namespace platform
