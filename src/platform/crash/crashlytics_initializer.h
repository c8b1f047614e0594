#pragma once

#include "foundation/diagnostics/log_level.h"

#include <exception>
#include <string>

namespace platform {

// Connects the loggers to the crash reports: a warning becomes a line of the next reports, an error a line
// and a report. All of it waits for the mobile SDK's start and is dropped when that fails. Any thread may
// call the handlers. Their own failures go to the console alone, for the loggers would hand them back.
class CrashlyticsInitializer {
public:
    // Once, before the first scene loads.
    static void InitCrashlytics();

    static void OnSendAllowedLog(foundation::LogLevel level, const std::string& message);
    static void OnSendAllowedLogWithException(foundation::LogLevel level, const std::string& message,
                                              const std::exception_ptr& exception);
    static void OnUnresolvedExceptionHandler(const std::exception_ptr& exception);
    static void ReportCrashlyticsNonFatal(const std::exception_ptr& exception);
};

}  // namespace platform
