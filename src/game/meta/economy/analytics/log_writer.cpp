/*
 * Gathers log entries from two sources in one list of limited length. StartToWrite subscribes to
 * both, each callback formats its entry, and Push stores it under the mutex. ReadToArrayAndFlush
 * takes the same mutex, hands over what has been gathered and leaves the list empty.
 */
#include "game/meta/economy/analytics/log_writer.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"
#include "platform/profile/profile.h"

#include <array>
#include <deque>
#include <mutex>

#include <fmt/format.h>

namespace game {

using engine::ConsoleEntry;
using foundation::Debugger;
using foundation::LogLevel;

struct LogWriter::LogStack {
    void DumpDebuggerLog(LogLevel level, const std::string& message) {
        Push(fmt::format("{} | {}", ToString(level), message));
    }

    // Finding the calls takes too long to do it for every entry.
    void DumpEngineLog(ConsoleEntry kind, std::string_view message) {
        // Indexed by the value of the kind, so the names must keep the order of the enumerators. A
        // value past the last name makes at throw.
        constexpr std::array kindNames{"Log", "Warning", "Error"};
        const std::string stackTrace = kind == ConsoleEntry::Error ? engine::CurrentStackTrace(1) : "";
        Push(fmt::format("{} | {}\n{}", kindNames.at(static_cast<size_t>(kind)), message, stackTrace));
    }

    void Push(std::string entry) {
        const std::lock_guard lock(mutex);
        // New entries go in at the front, so the one dropped from a full list is the oldest.
        if (entries.size() == maxEntries) entries.pop_back();
        entries.push_front(std::move(entry));
    }

    std::mutex mutex;
    std::deque<std::string> entries;
};

LogWriter::LogWriter() : logStack(std::make_shared<LogStack>()) {}

bool LogWriter::IsValid() const {
    return platform::Profile::IsLogRemote();
}

void LogWriter::StartToWrite() {
    // Drops earlier subscriptions, or a second start would store each entry twice.
    StopWriting();
    subscriptions.push_back(
        Debugger::OnSendAllowedLog().Add(std::bind_front(&LogStack::DumpDebuggerLog, logStack)));
    subscriptions.push_back(
        Debugger::RegisterLogCallback(std::bind_front(&LogStack::DumpEngineLog, logStack)));
}

std::vector<std::string> LogWriter::ReadToArrayAndFlush() {
    const std::lock_guard lock(logStack->mutex);
    std::deque<std::string> entries = std::exchange(logStack->entries, {});
    return {std::make_move_iterator(entries.begin()), std::make_move_iterator(entries.end())};
}

}  // namespace game
