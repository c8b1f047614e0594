#include "engine/core/console.h"

#include "engine/core/color_tags.h"
#include "engine/core/quiet_log.h"
#include "engine/core/stack_trace.h"

#include <array>
#include <atomic>
#include <cstdio>

#include <fmt/format.h>

namespace engine {
namespace {

Listeners<ConsoleEntry, std::string_view> listeners;
std::atomic<bool> isEnabled = true;
std::array<std::atomic<bool>, 3> isAlwaysShown, isStackTraceShown;

}  // namespace

void Console::Write(ConsoleEntry kind, std::string_view text) {
    static constexpr const char* markers[] = {"", "warning: ", "error: "};
    const auto index = static_cast<size_t>(kind);
    if (!isEnabled && !isAlwaysShown[index]) {
        if (QuietLog::IsKept()) listeners.Call(kind, text);
        return;
    }
    std::string line = fmt::format("{}{}", markers[index], WithoutColorTags(text));
    if (!text.ends_with('\n')) line += '\n';
    if (isStackTraceShown[index]) line += CurrentStackTrace(1) + '\n';
    std::fwrite(line.data(), 1, line.size(), stderr);
    listeners.Call(kind, text);
}

Subscription Console::Listen(Listener listener) {
    return listeners.Add(std::move(listener));
}

bool Console::IsEnabled() {
    return isEnabled;
}

void Console::SetEnabled(bool enabled) {
    isEnabled = enabled;
}

void Console::SetAlwaysShown(ConsoleEntry kind, bool shown) {
    isAlwaysShown[static_cast<size_t>(kind)] = shown;
}

void Console::SetStackTraceShown(ConsoleEntry kind, bool shown) {
    isStackTraceShown[static_cast<size_t>(kind)] = shown;
}

}  // namespace engine
