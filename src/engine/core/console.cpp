/*
 * Writes entries to standard error, then hands them to the listeners on the same thread. Colour
 * tags and control signs are dealt with only for standard error; listeners get the text as it
 * came. The switches are atomic, so they may be set while other threads write.
 */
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
// Indexed by ConsoleEntry, as are the markers in Write: another kind needs room in all three. They
// begin as false.
std::array<std::atomic<bool>, 3> isAlwaysShown, isStackTraceShown;

// Other players write parts of what is logged. It must not steer the terminal, nor pass for an entry of its
// own.
std::string AsOneEntry(std::string_view text) {
    // Write ends the line itself, so one line break at the end would only leave an empty, indented
    // line.
    if (text.ends_with('\n')) text.remove_suffix(1);
    std::string shown;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        // In UTF-8, the control signs that have the eighth bit begin with this byte.
        const bool isWideControl = byte == 0xC2 && i + 1 < text.size() && (text[i + 1] & 0xE0) == 0x80;
        if (byte == '\n') {
            shown += "\n    ";
        } else if ((byte < ' ' && byte != '\t') || byte == 0x7F || isWideControl) {
            // The escape sign shows as \x1b. Of a two-byte sign only the second byte is shown, and
            // ++i steps over it, so C2 9B becomes \x9b.
            shown += fmt::format("\\x{:02x}", isWideControl ? static_cast<unsigned char>(text[++i]) : byte);
        } else {
            shown += text[i];
        }
    }
    return shown;
}

}  // namespace

void Console::Write(ConsoleEntry kind, std::string_view text) {
    static constexpr const char* markers[] = {"", "warning: ", "error: "};
    const auto index = static_cast<size_t>(kind);
    if (!isEnabled && !isAlwaysShown[index]) {
        // Being switched off silences standard error, but listeners still hear the entry if the
        // quiet log is kept.
        if (QuietLog::IsKept()) listeners.Call(kind, text);
        return;
    }
    std::string line = fmt::format("{}{}\n", markers[index], AsOneEntry(WithoutColorTags(text)));
    if (isStackTraceShown[index]) line += CurrentStackTrace(1) + '\n';
    // In a single call, during which stdio locks the stream, so that entries of several threads do
    // not run into each other.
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
