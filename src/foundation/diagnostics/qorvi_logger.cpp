/*
 * Writes entries with a prefix to the console and passes them on to two sorts of listeners. Remote
 * listeners get what the level lets through; allowed-log listeners get warnings and errors even
 * when the level is Silent, provided the initializer does not block them. All calls share one
 * LoggerState, whose level follows the local log switch. At start-up the main thread should be
 * recorded first, since prefixes depend on it.
 */
#include "foundation/diagnostics/qorvi_logger.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/qorvi_time.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/diagnostics/tallyfern_light.h"

#include <fmt/format.h>

namespace foundation {
namespace {

constexpr std::string_view errorPrefix = "[ERROR]_";
constexpr std::string_view criticalPrefix = "[CRITICAL]_";

struct LoggerState : Singleton<LoggerState> {
    LogChannel channel;
    std::atomic<bool> enableLocalLog = false;
    engine::Listeners<const LogData&> remoteLog;

    // The console's switch lies outside this object, so an earlier SetEnableLocalLog(false) would
    // otherwise outlast the logger.
    ~LoggerState() { engine::Console::SetEnabled(true); }

    // Silent lies above the levels logged here, so with the local log off neither the console nor
    // the remote listeners get these entries.
    void InitializeLogLevel() {
        channel.SetCurrentLogLevel(enableLocalLog ? LogLevel::Log : LogLevel::Silent);
    }
};

LogChannel& Channel() {
    return LoggerState::Instance().channel;
}

// The top folder below src/ is the part of the program.
std::string PartOfProgram(const std::source_location& caller) {
    const std::string_view file = caller.file_name();
    // The last "/src/" counts, so "/home/src/game/src/board/tile.cpp" gives "board".
    const size_t source = file.rfind("/src/");
    if (source == std::string_view::npos) return "Unknown Assembly";
    const std::string_view inside = file.substr(source + 5);
    // A file directly below src/ has no further slash, and its own name is returned.
    return std::string(inside.substr(0, inside.find('/')));
}

// Catches what a listener throws, so that logging does not fail towards the caller, and reports it
// straight to the console, not through the logger, which would call the same listeners again.
void SendRemoteLog(LogLevel level, const std::string& message, const std::string& stackTrace,
                   const std::source_location& caller) {
    const auto& listeners = LoggerState::Instance().remoteLog;
    if (listeners.IsEmpty()) return;
    try {
        listeners.Call({level, message, stackTrace, PartOfProgram(caller)});
    } catch (...) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               "A remote log listener failed: " + engine::Describe(std::current_exception()));
    }
}

}  // namespace

void QorviLogger::Log(std::string_view message, Caller caller) {
    if (!Channel().IsWritten(LogLevel::Log)) return;
    Channel().Write(LogLevel::Log, Channel().Prefix().append(message));
    // Remote listeners get the bare message here, whereas warnings and errors are sent to them
    // with prefix and all.
    SendRemoteLog(LogLevel::Log, std::string(message), "", caller);
}

void QorviLogger::LogWarning(std::string_view message, Caller caller) {
    // Passes when the level is Silent but a listener is registered; the level is therefore asked
    // again below, before writing.
    if (!Channel().IsHeard(LogLevel::Warning)) return;
    const std::string line = fmt::format("{}{}{}\n", Channel().Prefix(), warningPrefix, message);
    if (Channel().IsWritten(LogLevel::Warning)) {
        Channel().Write(LogLevel::Warning, line);
        SendRemoteLog(LogLevel::Warning, line, "", caller);
    }
    Channel().SendAllowedLog(LogLevel::Warning, line);
}

void QorviLogger::LogError(std::string_view message, Caller caller) {
    if (!Channel().IsHeard(LogLevel::Error)) return;
    // Taken after the check above, because a stack trace costs far more than a message. It ends up
    // in the line and, for remote listeners, in a field of its own too.
    const std::string trace = engine::CurrentStackTrace(1);
    const std::string line = fmt::format("{}{}{}\n{}", Channel().Prefix(), errorPrefix, message, trace);
    if (Channel().IsWritten(LogLevel::Error)) {
        Channel().Write(LogLevel::Error, line);
        SendRemoteLog(LogLevel::Error, line, trace, caller);
    }
    Channel().SendAllowedLog(LogLevel::Error, line);
}

void QorviLogger::LogError(const std::exception_ptr& error, std::string_view operation, Caller caller) {
    if (!Channel().IsHeard(LogLevel::Error)) return;
    const std::string line = fmt::format("{}{}: {}", Channel().Prefix(), operation, engine::Describe(error));
    if (Channel().IsWritten(LogLevel::Error)) {
        Channel().Write(LogLevel::Error, line);
        SendRemoteLog(LogLevel::Error, line, "", caller);
    }
    // Handing over the exception selects the listeners that take one; with a null error the entry
    // goes to the plain ones.
    Channel().SendAllowedLog(LogLevel::Error, line, error);
}

void QorviLogger::Critical(const std::vector<std::string>& details, const std::exception_ptr& error) {
    // Stands before the level check, so the details are sent even when nobody hears the entry
    // here.
    TallyfernLight::SendCriticalLog(details);
    if (!Channel().IsHeard(LogLevel::Error)) return;
    const std::string line = fmt::format("{}{}{}\n{}", Channel().Prefix(), criticalPrefix,
                                         fmt::join(details, ", "), engine::CurrentStackTrace(1));
    // Logged as Error, because the engine's writer drops entries of level Critical.
    if (Channel().IsWritten(LogLevel::Error)) Channel().Write(LogLevel::Error, line);
    Channel().SendAllowedLog(LogLevel::Error, line, error);
}

void QorviLogger::LogProfiling(double start, std::string_view operation) {
    const double elapsed = QorviTime::UnscaledTime() - start;
    if (elapsed <= QorviConstants::ExecThreshold) return;
    LogWarning(fmt::format("[Profiler]{} took {}s exceeded ({}s)", operation, static_cast<float>(elapsed),
                           QorviConstants::ExecThreshold));
}

LogLevel QorviLogger::CurrentLogLevel() {
    return Channel().CurrentLogLevel();
}

void QorviLogger::SetCurrentLogLevel(LogLevel level) {
    Channel().SetCurrentLogLevel(level);
}

bool QorviLogger::EnableLocalLog() {
    return LoggerState::Instance().enableLocalLog;
}

void QorviLogger::SetEnableLocalLog(bool enabled) {
    // The flag has to be set first: InitializeLogLevel reads it to choose between Log and Silent.
    LoggerState::Instance().enableLocalLog = enabled;
    engine::Console::SetEnabled(enabled);
    LoggerState::Instance().InitializeLogLevel();
}

void QorviLogger::SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> initializer) {
    Channel().SetDebuggerInitializer(std::move(initializer));
    // Replaces a level chosen earlier through SetCurrentLogLevel, so a special level must be set
    // after this call.
    LoggerState::Instance().InitializeLogLevel();
    Channel().InitializeCategories();
}

void QorviLogger::SetDebuggerWriter(std::shared_ptr<IDebuggerWriter> writer) {
    Channel().SetWriter(std::move(writer));
}

void QorviLogger::SetStackTraceLogType(LogLevel level, StackTraceLogType type) {
    // Tells just the writer in place at the moment; one set later does not learn of it.
    Channel().Writer()->SetStackTraceLogType(level, type);
}

bool QorviLogger::LogWithCategory(std::string_view category, LogLevel level, std::string_view message) {
    return Channel().LogWithCategory(category, level, message);
}

bool QorviLogger::IsAllowedCategory(std::string_view category) {
    return Channel().IsAllowedCategory(category);
}

void QorviLogger::OnRuntimeMethodLoad() {
    // Until this runs the main thread's entries begin with "T1|" or the like, not with "M|" and
    // the frame.
    Channel().RecordMainThread();
}

int QorviLogger::MainThreadId() {
    return Channel().MainThreadId();
}

engine::Listeners<LogLevel, const std::string&>& QorviLogger::OnSendAllowedLog() {
    // The live list, not a copy: a listener added to it makes IsHeard true for each level, so
    // texts are built even when the console is silent.
    return Channel().allowedLog;
}

engine::Listeners<LogLevel, const std::string&, const std::exception_ptr&>&
QorviLogger::OnSendAllowedLogWithException() {
    return Channel().allowedLogWithException;
}

engine::Listeners<const LogData&>& QorviLogger::OnSendRemoteLog() {
    return LoggerState::Instance().remoteLog;
}

}  // namespace foundation
