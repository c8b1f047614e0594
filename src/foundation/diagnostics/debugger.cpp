#include "foundation/diagnostics/debugger.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"

#include <algorithm>

#include <fmt/format.h>

namespace foundation {
namespace {

constexpr std::string_view warningPrefix = "[WARNING]_";

struct State : Singleton<State> {
    LogChannel channel;
    std::atomic<bool> enableLocalLog = false;

    void InitializeLogLevel() {
        channel.SetCurrentLogLevel(enableLocalLog ? LogLevel::Verbose : LogLevel::Silent);
    }
};

LogChannel& Channel() {
    return State::Instance().channel;
}

void Report(LogLevel level, std::string_view message) {
    Debugger::Log(level, message);
    if (Channel().IsHeard(level)) Channel().SendAllowedLog(level, std::string(message));
}

}  // namespace

void Debugger::Log(LogLevel level, std::string_view message) {
    if (Channel().IsWritten(level)) Channel().Write(level, Channel().Prefix().append(message));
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
    if (Channel().IsHeard(LogLevel::Error)) {
        Channel().SendAllowedLog(LogLevel::Error, text + '\n' + engine::CurrentStackTrace(1));
    }
}

void Debugger::Assert(bool condition, std::string_view message) {
    if (condition || !Channel().IsHeard(LogLevel::Assert)) return;
    // A single word, which a search of the log finds whole.
    std::string word(message);
    std::ranges::replace(word, ' ', '_');
    const std::string text = fmt::format("{}{}\n{}", warningPrefix, word, engine::CurrentStackTrace(1));
    if (Channel().IsWritten(LogLevel::Assert)) Channel().Write(LogLevel::Assert, text);
    Channel().SendAllowedLog(LogLevel::Assert, text);
}

LogLevel Debugger::CurrentLogLevel() {
    return Channel().CurrentLogLevel();
}

void Debugger::SetCurrentLogLevel(LogLevel level) {
    Channel().SetCurrentLogLevel(level);
}

bool Debugger::EnableLocalLog() {
    return State::Instance().enableLocalLog;
}

void Debugger::SetEnableLocalLog(bool enabled) {
    State::Instance().enableLocalLog = enabled;
    State::Instance().InitializeLogLevel();
}

void Debugger::SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> initializer) {
    using engine::Console, engine::ConsoleEntry;
    Channel().SetDebuggerInitializer(std::move(initializer));
    Console::Write(ConsoleEntry::Log, "[Debugger] Initializing...");
    State::Instance().InitializeLogLevel();
    Console::Write(ConsoleEntry::Log,
                   fmt::format("[Debugger] Initialized with LogLevel: {}", ToString(CurrentLogLevel())));
}

void Debugger::OnRuntimeMethodLoad() {
    Channel().RecordMainThread();
}

engine::Listeners<LogLevel, const std::string&>& Debugger::OnSendAllowedLog() {
    return Channel().allowedLog;
}

}  // namespace foundation
