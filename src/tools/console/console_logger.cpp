/*
 * Records console entries in a bounded list in memory, newest at the front. Once Activate has
 * subscribed it, Capture splits a console text into title and stack trace and passes them to
 * SaveLogInfo, which adds time and frame, stores the entry and trims the list. One mutex guards
 * the list, while the limits and the running flag are atomics that can be read without it. Stored
 * entries are const, so queries copy only the pointers and read them after the lock is released.
 */
#include "tools/console/console_logger.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/profile/profile.h"

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>
#include <stdexcept>

namespace tools {
namespace {

using engine::ConsoleEntry;

// Nothing that could log is called while the mutex is held.
struct LogStore : foundation::Singleton<LogStore> {
    // Starts at the oldest entry and steps over errors towards newer ones, then erases where it
    // stops. With maxErrorCount 2 and the oldest entries error, error, warning, the warning goes;
    // with three errors it is the third. The list must not be empty.
    void RemoveLastExcludeErrorLog() {
        auto removed = std::prev(infos.end());
        for (int spared = 0; (*removed)->IsError() && removed != infos.begin() && spared < maxErrorCount;
             ++spared)
            --removed;
        infos.erase(removed);
    }
    void Trim() {
        // As maxCount is never negative, the list has at least one entry whenever something is
        // removed.
        while (std::ssize(infos) > maxCount)
            RemoveLastExcludeErrorLog();
    }

    std::mutex mutex;
    std::deque<ConsoleLogger::SharedInfo> infos;
    std::atomic<int> maxCount = 2000, maxErrorCount = 500;
    std::atomic<bool> isRunning = false;
    engine::Subscription capturing;
};

// The console knows just these three kinds, so Assert and Exception come only from direct calls of
// SaveLogInfo.
ConsoleLogger::CustomLogType TypeOf(ConsoleEntry kind) {
    using enum ConsoleLogger::CustomLogType;
    switch (kind) {
        case ConsoleEntry::Log:
            return Log;
        case ConsoleEntry::Warning:
            return Warning;
        case ConsoleEntry::Error:
            return Error;
    }
    return None;
}

// The console hands over no stack trace. The loggers write theirs below an error's text; other complaints
// get one here, and plain lines are too many for that.
void Capture(ConsoleEntry kind, std::string_view text) {
    // A final line break would otherwise end up in the title or the stack trace.
    if (text.ends_with('\n')) text.remove_suffix(1);
    const size_t titleEnd = text.find("\nat ");
    std::string stackTrace;
    if (titleEnd != text.npos) {
        // Skips the line break itself: for "Boom\nat Foo" titleEnd is 4, the title "Boom" and the
        // trace "at Foo".
        stackTrace = text.substr(titleEnd + 1);
    } else if (kind != ConsoleEntry::Log) {
        stackTrace = engine::CurrentStackTrace(1);
    }
    // Without a trace in the text titleEnd is npos, and substr then takes all of it as the title.
    ConsoleLogger::SaveLogInfo(std::string(text.substr(0, titleEnd)), std::move(stackTrace), TypeOf(kind));
}

const engine::FrameLoop& LoopOfThisThread() {
    if (foundation::CurrentThreadId() != foundation::QorviLogger::MainThreadId())
        throw std::logic_error("only the main thread may read the frame loop");
    return engine::FrameLoop::Current();
}

// An entry must not get lost because the frame loop cannot be read. On another thread the
// exception is caught here, both numbers keep their 0, and the error's type is added to the stack
// trace.
void NoteFrame(ConsoleLogger::LogInfo& info) {
    try {
        const engine::FrameLoop& loop = LoopOfThisThread();
        info.ElapsedSecondSinceStartUp = static_cast<float>(loop.ClockTime());
        info.FrameCount = static_cast<int>(loop.FrameCount());
    } catch (const std::exception& error) {
        info.StackTrace +=
            "\n---- Additional Exception On Read Elapsed Time: " + engine::NameOf(typeid(error));
    }
}

}  // namespace

void ConsoleLogger::Activate() {
    LogStore& store = LogStore::Instance();
    // The exchange lets only the first of several calls subscribe, so that no entry is stored
    // twice.
    if (!store.isRunning.exchange(true)) store.capturing = engine::Console::Listen(Capture);
}

void ConsoleLogger::Stop() {
    // Stored entries stay and can still be queried after the stop.
    LogStore::Instance().capturing.Cancel();
    LogStore::Instance().isRunning = false;
}

bool ConsoleLogger::IsRunning() {
    return LogStore::Instance().isRunning;
}

void ConsoleLogger::SaveLogInfo(std::string message, std::string stackTrace, CustomLogType type) {
    // Direct callers come through here too, so entries are also dropped when nothing is capturing
    // or cheats are off.
    if (!IsRunning() || !platform::Profile::IsEnableCheat()) return;
    LogInfo info{type, std::move(message), std::move(stackTrace), engine::Clock::Now()};
    // Done before the lock is taken, because reading the frame loop calls code outside the store.
    NoteFrame(info);
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    store.infos.push_front(std::make_shared<const LogInfo>(std::move(info)));
    store.Trim();
}

int ConsoleLogger::MaxSaveCount() {
    return LogStore::Instance().maxCount;
}

void ConsoleLogger::SetMaxCount(int count) {
    // A negative limit would make Trim go on with an empty list. Zero is allowed and keeps
    // nothing.
    if (count < 0) return;
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    store.maxCount = count;
    // A lower limit takes effect at once, not just with the next entry.
    store.Trim();
}

int ConsoleLogger::MaxSaveCountForErrorLog() {
    return LogStore::Instance().maxErrorCount;
}

void ConsoleLogger::SetMaxErrorCount(int count) {
    // This does not cap the errors, which may fill the whole list; it only steers which entry goes
    // next, so nothing is trimmed here. With 0 or less the oldest entry goes, error or not.
    LogStore::Instance().maxErrorCount = count;
}

void ConsoleLogger::ClearExceptError() {
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    std::erase_if(store.infos, [](const SharedInfo& info) { return !info->IsError(); });
}

void ConsoleLogger::ClearAll() {
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    store.infos.clear();
}

int ConsoleLogger::CurrentLogCount() {
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    return static_cast<int>(store.infos.size());
}

int ConsoleLogger::CurrentErrorLogCount() {
    return static_cast<int>(QueryLogInfos(&LogInfo::IsError).size());
}

ConsoleLogger::LogInfos ConsoleLogger::GetAllLogInfos() {
    LogStore& store = LogStore::Instance();
    const std::lock_guard lock(store.mutex);
    // Copies the pointers under the lock, so the caller's list stays as it is when entries are
    // added or removed later.
    return {store.infos.begin(), store.infos.end()};
}

ConsoleLogger::LogInfos ConsoleLogger::QueryLogInfos(const std::function<bool(const LogInfo&)>& predicate) {
    LogInfos found = GetAllLogInfos();
    // Runs on the copy with the mutex free. A predicate that logs would otherwise lock the same
    // mutex again in SaveLogInfo.
    std::erase_if(found, [&](const SharedInfo& info) { return !predicate(*info); });
    return found;
}

}  // namespace tools
