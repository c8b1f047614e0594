#pragma once

#include "foundation/diagnostics/log_channel.h"

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// One entry for those who gather the log elsewhere.
struct LogData {
    LogLevel type;
    std::string message;
    std::string stackTrace;
    std::string assemblyName;  // the part of the program that logged: board, game, ...
};

// The logger of the platform, the services and the uniform guard. Warnings and errors reach the allowed-log
// listeners whatever the level; the console gets what the level lets through. Any thread may log.
class QorviLogger {
public:
    using Caller = std::source_location;

    static void Log(std::string_view message, Caller caller = Caller::current());
    static void LogWarning(std::string_view message, Caller caller = Caller::current());
    static void LogError(std::string_view message, Caller caller = Caller::current());
    // With the operation that failed.
    static void LogError(const std::exception_ptr& error, std::string_view operation,
                         Caller caller = Caller::current());
    // What the makers must hear of: also goes to the remote log. The details tell category, class, operation
    // and what happened.
    static void Critical(const std::vector<std::string>& details, const std::exception_ptr& error = nullptr);

    // Warns when an operation that began at `start` (of QorviTime) took longer than it may.
    static void LogProfiling(double start, std::string_view operation);

    static LogLevel CurrentLogLevel();
    static void SetCurrentLogLevel(LogLevel level);
    // Turns the console on or off for this device and sets the level to match.
    static bool EnableLocalLog();
    static void SetEnableLocalLog(bool enabled);
    // Without one no listener hears anything.
    static void SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> initializer);
    static void SetDebuggerWriter(std::shared_ptr<IDebuggerWriter> writer);
    static void SetStackTraceLogType(LogLevel level, StackTraceLogType type);
    // Written only when the category is allowed (see LogChannel); says whether it was.
    static bool LogWithCategory(std::string_view category, LogLevel level, std::string_view message);
    static bool IsAllowedCategory(std::string_view category);

    // Called on the main thread at start-up.
    static void OnRuntimeMethodLoad();
    static int MainThreadId();

    static engine::Listeners<LogLevel, const std::string&>& OnSendAllowedLog();
    // Those who also take the exception get the entries that have one; the others do not get these.
    static engine::Listeners<LogLevel, const std::string&, const std::exception_ptr&>&
    OnSendAllowedLogWithException();
    static engine::Listeners<const LogData&>& OnSendRemoteLog();
};

}  // namespace foundation
