/*
 * Carries an entry from a logger to the console writer and to the listeners. The two ways are
 * separate: the level governs the writer, while the initializer governs the listeners. State that
 * other threads may read while it is replaced is atomic; the category list is not, so it has to be
 * filled before they log.
 */
#include "foundation/diagnostics/log_channel.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/stack_trace.h"

#include <algorithm>
#include <cstdlib>

#include <fmt/format.h>

namespace foundation {

int CurrentThreadId() {
    // Numbers start at 1 in the order in which threads first ask, so none equals the -1 that
    // mainThreadId holds at first.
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

void LogChannel::InitializeCategories() {
    const char* const names = std::getenv("DEBUGGER_ALLOWED_CATEGORIES");
    allowedCategories.clear();
    for (const std::string_view name : engine::Split(names ? names : "", ',')) {
        // Empty names are left out: "shop,,board" allows two categories, and an unset variable
        // allows none.
        if (!name.empty()) allowedCategories.emplace_back(name);
    }
}

bool LogChannel::IsAllowedCategory(std::string_view category) const {
    return std::ranges::find(allowedCategories, category) != allowedCategories.end();
}

bool LogChannel::LogWithCategory(std::string_view category, LogLevel entry, std::string_view message) const {
    // Both the level and the category must agree; listeners are not told of these entries.
    if (!IsWritten(entry) || !IsAllowedCategory(category)) return false;
    Write(entry, Prefix().append(message));
    return true;
}

bool LogChannel::IsHeard(LogLevel entry) const {
    return IsWritten(entry) || !allowedLog.IsEmpty() || !allowedLogWithException.IsEmpty();
}

void LogChannel::SendAllowedLog(LogLevel entry, const std::string& text,
                                const std::exception_ptr& error) const {
    // One flag per thread for all channels, so a listener that logs through the other logger does
    // not start a new round either.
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
    // The local copy keeps the initializer alive if another thread replaces it meanwhile. Having
    // none counts as blocked.
    const auto asked = initializer.load();
    return !asked || asked->IsDebuggerBlocked();
}

}  // namespace foundation
