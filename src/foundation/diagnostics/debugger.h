#pragma once

#include "foundation/diagnostics/log_channel.h"

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Component;
}

namespace foundation {

// The logger of the game's screens and features, and of the modules below them but for platform and services.
// Works like QorviLogger, with a level and an initializer of its own.
class Debugger {
public:
    static void Verbose(std::string_view message) { Log(LogLevel::Verbose, message); }
    static void Log(std::string_view message) { Log(LogLevel::Verbose, message); }
    static void Debug(std::string_view message) { Log(LogLevel::Debug, message); }
    static void Info(std::string_view message) { Log(LogLevel::Info, message); }
    static void Warning(std::string_view message);
    static void Error(std::string_view message);
    static void LogWarning(std::string_view message) { Warning(message); }
    static void LogError(std::string_view message) { Error(message); }
    static void Log(LogLevel level, std::string_view message);
    // What the makers must hear of: also goes to the remote log. The details tell category, class, operation
    // and what happened.
    static void Critical(const std::vector<std::string>& details);
    // Reports a condition that does not hold; the caller goes on.
    static void Assert(bool condition, std::string_view message);
    // For what must not happen at all, with its place: "wallet.Gain(L:42) message".
    static void Assert(std::string_view message,
                       std::source_location place = std::source_location::current());
    // Checks nothing: a component's references are checked when its template loads.
    static void AssertInspector(const engine::Component&) {}

    static LogLevel CurrentLogLevel();
    static void SetCurrentLogLevel(LogLevel level);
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

    static engine::Listeners<LogLevel, const std::string&>& OnSendAllowedLog();
    // Hears all that reaches the console, on the thread that wrote it.
    static engine::Subscription RegisterLogCallback(engine::Console::Listener handler);
    // The handler for those who need one and want to hear nothing.
    static void OnLogCallbackHandler(engine::ConsoleEntry, std::string_view) {}
};

}  // namespace foundation
