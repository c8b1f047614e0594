#include "foundation/diagnostics/debugger.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"

#include <algorithm>
#include <filesystem>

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

// "void game::Wallet::Gain(int)" gives "Gain".
std::string_view MethodName(std::string_view signature) {
    constexpr std::string_view unnamed = "(anonymous namespace)";
    size_t end = signature.find('(');
    while (end != signature.npos && signature.substr(end).starts_with(unnamed))
        end = signature.find('(', end + 1);
    signature = signature.substr(0, end);
    return signature.substr(signature.find_last_of(": *&") + 1);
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

void Debugger::Assert(std::string_view message, std::source_location place) {
    Assert(false, fmt::format("{}.{}(L:{}) {}", std::filesystem::path(place.file_name()).stem().string(),
                              MethodName(place.function_name()), place.line(), message));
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
    ModuleChannel().InitializeCategories();
}

void Debugger::SetDebuggerWriter(std::shared_ptr<IDebuggerWriter> writer) {
    ModuleChannel().SetWriter(std::move(writer));
}

void Debugger::SetStackTraceLogType(LogLevel level, StackTraceLogType type) {
    ModuleChannel().Writer()->SetStackTraceLogType(level, type);
}

bool Debugger::LogWithCategory(std::string_view category, LogLevel level, std::string_view message) {
    return ModuleChannel().LogWithCategory(category, level, message);
}

bool Debugger::IsAllowedCategory(std::string_view category) {
    return ModuleChannel().IsAllowedCategory(category);
}

void Debugger::OnRuntimeMethodLoad() {
    ModuleChannel().RecordMainThread();
}

engine::Listeners<LogLevel, const std::string&>& Debugger::OnSendAllowedLog() {
    return ModuleChannel().allowedLog;
}

engine::Subscription Debugger::RegisterLogCallback(engine::Console::Listener handler) {
    if (handler) return engine::Console::Listen(std::move(handler));
    engine::Console::Write(engine::ConsoleEntry::Error,
                           "Vostrel.Diagnostics.Debugger.Application::RegisterLogCallback - invalid handle");
    return {};
}

}  // namespace foundation
