#pragma once

#include "engine/core/console.h"
#include "foundation/diagnostics/log_level.h"

#include <string_view>

namespace foundation {

enum class StackTraceLogType { None, Full };

// Where a logger's lines go. Called on the thread that logs.
class IDebuggerWriter {
public:
    virtual ~IDebuggerWriter() = default;
    virtual void Log(LogLevel level, std::string_view message) = 0;
    virtual void SetStackTraceLogType(LogLevel level, StackTraceLogType type) = 0;
};

// To the console, in the form that belongs to the level; Info and Critical have none.
class EngineDebuggerWriter final : public IDebuggerWriter {
public:
    void Log(LogLevel level, std::string_view message) override;
    void SetStackTraceLogType(LogLevel level, StackTraceLogType type) override;
};

LogLevel FromLogType(engine::ConsoleEntry kind);
engine::ConsoleEntry ToLogType(LogLevel level);

}  // namespace foundation
