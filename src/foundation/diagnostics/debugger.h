#pragma once

#include "foundation/diagnostics/log_channel.h"

#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// The logging facade of the module code, the board framework among it. Works like QorviLogger, with a level
// and an initializer of its own.
class Debugger {
public:
    static void Verbose(std::string_view message) { Log(LogLevel::Verbose, message); }
    static void Log(std::string_view message) { Log(LogLevel::Verbose, message); }
    static void Debug(std::string_view message) { Log(LogLevel::Debug, message); }
    static void Info(std::string_view message) { Log(LogLevel::Info, message); }
    static void Warning(std::string_view message);
    static void Error(std::string_view message);
    static void Log(LogLevel level, std::string_view message);
    // What the makers must hear of: also goes to the remote log. The details tell category, class, operation
    // and what happened.
    static void Critical(const std::vector<std::string>& details);
    // Reports a condition that does not hold; the caller goes on.
    static void Assert(bool condition, std::string_view message);

    static LogLevel CurrentLogLevel();
    static void SetCurrentLogLevel(LogLevel level);
    static bool EnableLocalLog();
    static void SetEnableLocalLog(bool enabled);
    // Without one no listener hears anything.
    static void SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> initializer);

    // Called on the main thread at start-up.
    static void OnRuntimeMethodLoad();

    static engine::Listeners<LogLevel, const std::string&>& OnSendAllowedLog();
};

}  // namespace foundation
