#pragma once

#include "engine/core/listeners.h"
#include "foundation/diagnostics/debugger_writer.h"
#include "foundation/diagnostics/log_level.h"

#include <atomic>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

inline constexpr std::string_view warningPrefix = "[WARNING]_";

// Decides whether log texts may leave the device.
class IDebuggerInitializer {
public:
    virtual ~IDebuggerInitializer() = default;
    virtual bool IsDebuggerBlocked() = 0;
};

// A small number that tells the running thread from the others.
int CurrentThreadId();

// What the two loggers have in common: a level, the way to the console, and the listeners (crash reports, log
// files) that get warnings and errors whatever the level, unless the initializer blocks them. Any thread may
// log.
class LogChannel {
public:
    // Until then every thread counts as another one.
    void RecordMainThread() { mainThreadId = CurrentThreadId(); }
    int MainThreadId() const { return mainThreadId; }

    LogLevel CurrentLogLevel() const { return level; }
    void SetCurrentLogLevel(LogLevel newLevel) { level = newLevel; }
    bool IsWritten(LogLevel entry) const { return level <= entry; }

    void SetDebuggerInitializer(std::shared_ptr<IDebuggerInitializer> newInitializer);

    // "M|1532|" on the main thread in frame 1532, "T3|" on another thread.
    std::string Prefix() const;
    void Write(LogLevel entry, const std::string& line) const { Writer()->Log(entry, line); }
    std::shared_ptr<IDebuggerWriter> Writer() const { return writer; }
    void SetWriter(std::shared_ptr<IDebuggerWriter> newWriter) { writer = std::move(newWriter); }

    // A developer names them in the environment variable DEBUGGER_ALLOWED_CATEGORIES, with commas between. On
    // a phone there are none. Called at start-up, before other threads log.
    void InitializeCategories();
    bool IsAllowedCategory(std::string_view category) const;
    bool LogWithCategory(std::string_view category, LogLevel entry, std::string_view message) const;

    engine::Listeners<LogLevel, const std::string&> allowedLog;
    engine::Listeners<LogLevel, const std::string&, const std::exception_ptr&> allowedLogWithException;

    // Whether anyone gets an entry of that level, so that nobody builds texts (or stack traces) for nothing.
    bool IsHeard(LogLevel entry) const;
    // To the listeners with the exception when there is one, otherwise to the plain ones. A listener that
    // fails is reported on the console, and what a listener logs itself is not passed on: logging never fails
    // towards the caller.
    void SendAllowedLog(LogLevel entry, const std::string& text,
                        const std::exception_ptr& error = nullptr) const;

private:
    bool IsBlocked() const;

    std::atomic<LogLevel> level = LogLevel::Verbose;
    std::atomic<int> mainThreadId = -1;
    std::atomic<std::shared_ptr<IDebuggerInitializer>> initializer;
    std::atomic<std::shared_ptr<IDebuggerWriter>> writer{std::make_shared<EngineDebuggerWriter>()};
    std::vector<std::string> allowedCategories;
};

}  // namespace foundation
