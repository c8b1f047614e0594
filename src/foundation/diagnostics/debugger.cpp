#include "foundation/diagnostics/debugger.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"

#include <algorithm>

#include <fmt/format.h>

namespace foundation {
namespace {

struct DebuggerState : Singleton<DebuggerState> {
    LogChannel channel;
    std::atomic<bool> enableLocalLog = false;

    void InitializeLogLevel() {
        channel.SetCurrentLogLevel(enableLocalLog ? LogLevel::Verbose : LogLevel::Silent);
    }
};

LogChannel& ModuleChannel() {
    return DebuggerState::Instance().channel;
}

void Report(LogLevel level, std::string_view message) {
    Debugger::Log(level, message);
    if (ModuleChannel().IsHeard(level)) ModuleChannel().SendAllowedLog(level, std::string(message));
}

}  // namespace

void Debugger::Log(LogLevel level, std::string_view message) {
    if (ModuleChannel().IsWritten(level))
        ModuleChannel().Write(level, ModuleChannel().Prefix().append(message));
}

void Debugger::Warning(std::string_view message) {
    Report(LogLevel::Warning, message);
}

void Debugger::Error(std::string_view message) {
    Report(LogLevel::Error, message);
}

void Debugger::Critical(const std::vector<std::string>& details) {
    const std::string text = fmt::format("{}", fmt::join(details, ", "));
    Log(LogLevel::Critical, text);
    TallyfernLight::SendCriticalLog(details);
    if (ModuleChannel().IsHeard(LogLevel::Error)) {
        ModuleChannel().SendAllowedLog(LogLevel::Error, text + '\n' + engine::CurrentStackTrace(1));
    }
}

void Debugger::Assert(bool condition, std::string_view message) {
    if (condition || !ModuleChannel().IsHeard(LogLevel::Assert)) return;
    // A single word, which a search of the log finds whole.
    std::string word(message);
    std::ranges::replace(word, ' ', '_');
    const std::string text = fmt::format("{}{}\n{}", warningPrefix, word, engine::CurrentStackTrace(1));
    if (ModuleChannel().IsWritten(LogLevel::Assert)) ModuleChannel().Write(LogLevel::Assert, text);
    ModuleChannel().SendAllowedLog(LogLevel::Assert, text);
}

LogLevel Debugger::CurrentLogLevel() {
    return ModuleChannel().CurrentLogLevel();
}

void Debugger::SetCurrentLogLevel(LogLevel level) {
    ModuleChannel().SetCurrentLogLevel(level);
}

bool Debugger::EnableLocalLog() {
    return DebuggerState::Instance().enableLocalLog;
}

void Debugger::SetEnableLocalLog(bool enabled) {
    DebuggerState::Instance().enableLocalLog = enabled;
    DebuggerState::Instance().InitializeLogLevel();
}

void Debugger::SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> initializer) {
    using engine::Console, engine::ConsoleEntry;
    ModuleChannel().SetDebuggerInitializer(std::move(initializer));
    Console::Write(ConsoleEntry::Log, "[Debugger] Initializing...");
    DebuggerState::Instance().InitializeLogLevel();
    Console::Write(ConsoleEntry::Log,
                   fmt::format("[Debugger] Initialized with LogLevel: {}", ToString(CurrentLogLevel())));
}

void Debugger::OnRuntimeMethodLoad() {
    ModuleChannel().RecordMainThread();
}

engine::Listeners<LogLevel, const std::string&>& Debugger::OnSendAllowedLog() {
    return ModuleChannel().allowedLog;
}

}  // namespace foundation
