/*
 * Forwards static logging calls to foundation::Debugger and keeps no state of its own.
 */
#pragma once

#include "foundation/diagnostics/debugger.h"

namespace platform::diagnostics {

// The older face of foundation::Debugger. Its Warning and Error stay on the device; only LogWarning, LogError
// and Assert also reach the log's listeners.
class Debugger {
    using Module = foundation::Debugger;
    using LogLevel = foundation::LogLevel;

public:
    // These settings belong to foundation::Debugger, so a change made here also holds for code
    // that uses that class directly.
    static bool EnableLocalLog() { return Module::EnableLocalLog(); }
    static void SetEnableLocalLog(bool enabled) { Module::SetEnableLocalLog(enabled); }
    static void SetCurrentLogLevel(LogLevel level) { Module::SetCurrentLogLevel(level); }

    static void Verbose(std::string_view message) { Module::Log(LogLevel::Verbose, message); }
    // Goes out at the Verbose level, not at Info, so whatever is decided for Verbose messages
    // holds for these too.
    static void Log(std::string_view message) { Verbose(message); }
    static void Debug(std::string_view message) { Module::Log(LogLevel::Debug, message); }
    static void Info(std::string_view message) { Module::Log(LogLevel::Info, message); }
    static void Warning(std::string_view message) { Module::Log(LogLevel::Warning, message); }
    static void Error(std::string_view message) { Module::Log(LogLevel::Error, message); }

    // Calls Module::Warning and not Module::Log with LogLevel::Warning; to swap the two would
    // change who hears the message.
    static void LogWarning(std::string_view message) { Module::Warning(message); }
    static void LogError(std::string_view message) { Module::Error(message); }
    static void Assert(bool condition, std::string_view message) { Module::Assert(condition, message); }
    static void AssertInspector(const engine::Component& component) { Module::AssertInspector(component); }
};

}  // namespace platform::diagnostics
