/*
 * Sorts log levels into the console's kinds of entry and back. Several levels share a kind, so the
 * way back is coarser: Debug is written as Log and returns as Log.
 */
#include "foundation/diagnostics/debugger_writer.h"

namespace foundation {

void EngineDebuggerWriter::Log(LogLevel level, std::string_view message) {
    // Must come before the range check: Assert stands above Error in the order and would be
    // dropped with Info, Critical and Silent.
    if (level == LogLevel::Assert) level = LogLevel::Error;
    if (level >= LogLevel::Verbose && level <= LogLevel::Error)
        engine::Console::Write(ToLogType(level), message);
}

void EngineDebuggerWriter::SetStackTraceLogType(LogLevel level, StackTraceLogType type) {
    engine::Console::SetStackTraceShown(ToLogType(level), type != StackTraceLogType::None);
}

LogLevel FromLogType(engine::ConsoleEntry kind) {
    if (kind == engine::ConsoleEntry::Error) return LogLevel::Error;
    return kind == engine::ConsoleEntry::Warning ? LogLevel::Warning : LogLevel::Log;
}

engine::ConsoleEntry ToLogType(LogLevel level) {
    if (level == LogLevel::Error) return engine::ConsoleEntry::Error;
    return level == LogLevel::Warning ? engine::ConsoleEntry::Warning : engine::ConsoleEntry::Log;
}

}  // namespace foundation
