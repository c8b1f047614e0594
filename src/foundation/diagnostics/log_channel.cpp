#include "foundation/diagnostics/log_channel.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"

#include <fmt/format.h>

namespace foundation {

int CurrentThreadId() {
    static std::atomic<int> last = 0;
    thread_local const int id = ++last;
    return id;
}

void LogChannel::SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> newInitializer) {
    initializer = std::move(newInitializer);
}

std::string LogChannel::Prefix() const {
    const int thread = CurrentThreadId();
    if (thread != mainThreadId) return fmt::format("T{}|", thread);
    const long frame = engine::FrameLoop::HasCurrent() ? engine::FrameLoop::Current().FrameCount() : 0;
    return fmt::format("M|{}|", frame);
}

void LogChannel::Write(LogLevel entry, const std::string& line) const {
    using engine::Console, engine::ConsoleEntry;
    switch (entry) {
        case LogLevel::Verbose:
        case LogLevel::Log:
        case LogLevel::Debug:
            return Console::Write(ConsoleEntry::Log, line);
        case LogLevel::Warning:
            return Console::Write(ConsoleEntry::Warning, line);
        case LogLevel::Error:
        case LogLevel::Assert:
            return Console::Write(ConsoleEntry::Error, line);
        case LogLevel::Info:
        case LogLevel::Critical:
        case LogLevel::Silent:
            return;
    }
}

bool LogChannel::IsHeard(LogLevel entry) const {
    return IsWritten(entry) || !allowedLog.IsEmpty() || !allowedLogWithException.IsEmpty();
}

void LogChannel::SendAllowedLog(LogLevel entry, const std::string& text,
                                const std::exception_ptr& error) const {
    thread_local bool isSending = false;
    if (isSending) return;
    isSending = true;
    try {
        if (IsBlocked()) {
            // The player has not agreed to it yet.
        } else if (error) {
            allowedLogWithException.Call(entry, text, error);
        } else {
            allowedLog.Call(entry, text);
        }
    } catch (...) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               "A log listener failed: " + engine::Describe(std::current_exception()));
    }
    isSending = false;
}

bool LogChannel::IsBlocked() const {
    const auto asked = initializer.load();
    return !asked || asked->IsDebuggerBlocked();
}

}  // namespace foundation
